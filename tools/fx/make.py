#!/usr/bin/python3
"""Makes the particle files, their pictures and the sounds of the package.

make.py --out FOLDER                brings the package up to date; only what changed is made again
make.py --out FOLDER --check LIST   tells which particle, sheet and sound names of a list the package lacks: one name a line,
                                    "-" reads standard input, %d and %s stand for anything, other kinds of files are passed over
"""
import argparse
import concurrent.futures
import hashlib
import json
import pathlib
import re
import sys

sys.dont_write_bytecode = True

HERE = pathlib.Path(__file__).resolve().parent
ASSETS = HERE.parents[1] / "assets"
SIZES = {"iphone": 1, "iphonehd": 2}


def digest(*parts):
    return hashlib.sha1(b"\0".join(p.read_bytes() if isinstance(p, pathlib.Path) else p.encode() for p in parts)).hexdigest()


def write(path, data):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(data)


def make_particles(out):
    import particles
    import pictures
    made = []
    for size, scale in SIZES.items():
        for row in particles.table(ASSETS / "particles"):
            made.append(f"{size}/{row['file']}")
            write(out / made[-1], particles.property_list(particles.settings(row, ASSETS / "particles", scale)).encode())
        for shape in pictures.ALL:
            made.append(f"{size}/particle_resources/{shape.__name__}.png")
            (out / made[-1]).parent.mkdir(parents=True, exist_ok=True)
            pictures.draw(shape, 48 * scale).write_to_png(out / made[-1])
    return made


def make_sound(out, name, recipe):
    import sounds
    write(out / name, sounds.encoded(name, recipe))
    return [name]


def jobs(out):
    """Everything to make: name -> (digest of what it is made from, function, arguments)."""
    source = ASSETS / "particles"
    found = {"particles": (digest(*sorted(source.iterdir()), HERE / "particles.py", HERE / "pictures.py"), make_particles, (out,))}
    tools = digest(*(HERE / tool for tool in ("synth.py", "sounds.py", "music.py")), ASSETS / "sounds/tunes.toml")
    for line in (ASSETS / "sounds/sounds.tsv").read_text().splitlines()[1:]:
        name, recipe, _ = line.split("\t")
        found[name] = (digest(tools, line), make_sound, (out, name, recipe))
    return found


def make(out):
    record = out.with_name(out.name + ".effects")  # beside the package: what each thing was made from, and its files
    done = json.loads(record.read_text()) if record.exists() else {}
    wanted = jobs(out)
    stale = {name: job for name, job in wanted.items()
             if done.get(name, [None])[0] != job[0] or not all((out / file).exists() for file in done[name][1])}
    if not stale and done.keys() == wanted.keys():
        return
    old = {file for _, files in done.values() for file in files}
    with concurrent.futures.ProcessPoolExecutor() as pool:
        running = {name: pool.submit(function, *arguments) for name, (_, function, arguments) in stale.items()}
        results = {name: [stale[name][0], task.result()] for name, task in running.items()}
    done = {name: results.get(name) or done[name] for name in wanted}
    for file in old - {file for _, files in done.values() for file in files}:
        (out / file).unlink(missing_ok=True)
    record.write_text(json.dumps(done))


def missing(out, names):
    """Names that no file of the package answers: as they stand, below a size folder, or as the frame sheet of an effect."""
    files = {str(path.relative_to(out)) for path in out.rglob("*") if path.is_file()}
    known = "\n".join(sorted(files | {re.sub(r"^iphone(hd)?/", "", file) for file in files}))
    for name in names:
        pattern = re.sub(r"%\d*[a-z]", r"[^\\n/]+", re.escape(name))
        sheet = re.escape("particle_resources/") + re.sub(r"\\\.plist$", r"\\.mat", pattern)
        if not re.search(f"^(?:{pattern}|{sheet})$", known, re.M):
            yield name


def main():
    options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    options.add_argument("--out", type=pathlib.Path, required=True)
    options.add_argument("--check", metavar="LIST")
    chosen = options.parse_args()
    if not chosen.check:
        make(chosen.out.resolve())
        return 0
    names = (sys.stdin.read() if chosen.check == "-" else pathlib.Path(chosen.check).read_text()).split("\n")
    names = sorted({name.strip() for name in names if name.strip().endswith((".plist", ".mp3", ".wav"))})
    lacking = list(missing(chosen.out.resolve(), names))
    for name in lacking:
        print(f"{name}: not in the package")
    return 1 if lacking else 0


if __name__ == "__main__":
    sys.exit(main())
