#!/usr/bin/python3
"""Makes the particle files, their pictures and the sounds of the package.

make.py --out FOLDER brings the package up to date; only what changed is made again.
"""
import argparse
import concurrent.futures
import hashlib
import json
import pathlib
import sys
import tempfile

sys.dont_write_bytecode = True

HERE = pathlib.Path(__file__).resolve().parent
SHEETS = HERE.with_name("art") / "sheets.py"
ASSETS = HERE.parents[1] / "assets"
SIZES = {"iphone": 1, "iphonehd": 2}


def digest(*parts):
    return hashlib.sha1(b"\0".join(p.read_bytes() if isinstance(p, pathlib.Path) else p.encode() for p in parts)).hexdigest()


def write(path, data):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(data)


def make_particles(out):
    sys.path.append(str(SHEETS.parent))
    import particles
    import pictures
    import sheets
    made = []
    for size, scale in SIZES.items():
        for row in particles.table(ASSETS / "particles"):
            made.append(f"{size}/{row['file']}")
            try:
                values = particles.settings(row, ASSETS / "particles", scale)
            except (KeyError, ValueError) as problem:
                raise SystemExit(f"particles.tsv, {row['file']}: {problem} is not known")
            write(out / made[-1], particles.property_list(values).encode())
        # All in one sheet, so that different effects go out in one drawing call.
        with tempfile.TemporaryDirectory() as drawn:
            files = {f"particle_resources/{shape.__name__}.png": f"{drawn}/{shape.__name__}.png" for shape in pictures.ALL}
            for shape, file in zip(pictures.ALL, files.values()):
                pictures.draw(shape, 48 * scale).write_to_png(file)
            made += [f"{size}/{particles.SHEET}", f"{size}/{particles.SHEET}".replace(".plist", ".png")]
            sheets.pack(out / made[-1], [out / made[-2]], files)
    return made


def make_sound(out, name, recipe):
    import sounds
    write(out / name, sounds.encoded(name, recipe))
    return [name]


def jobs(out):
    """Everything to make: name -> (digest of what it is made from, function, arguments)."""
    source = ASSETS / "particles"
    found = {"particles": (digest(*sorted(source.iterdir()), HERE / "particles.py", HERE / "pictures.py", SHEETS), make_particles, (out,))}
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


if __name__ == "__main__":
    options = argparse.ArgumentParser(description=__doc__)
    options.add_argument("--out", type=pathlib.Path, required=True)
    make(options.parse_args().out.resolve())
