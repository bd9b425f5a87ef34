/*
 * Tries the server from outside, through its lines for the game, the accounts and the list of
 * servers, through its web pages and through orders, and looks at the files it keeps. Several
 * tests end a server and start another on the same settings, or open a record again, so that only
 * what has reached the disk can pass. Where a server lives in an inner block, its end at the
 * closing brace is part of the test. Faulty files and first values have to stop the start with a
 * message that leads to the fault.
 */
#include "shell/server/client.h"

#include "network/sockets/errors.h"
#include "shell/server/record.h"

#include <chrono>
#include <fstream>
#include <httplib.h>

using namespace network;
using testing::_;
using testing::ElementsAre;
using testing::HasSubstr;
namespace fs = std::filesystem;

TEST_F(ServerTest, KeepsWhatAPlayerHasDone) {
  std::string card;
  {
    // Ends with this block, after the client, so the second server below has only the files to go
    // by.
    server::Server server(settings);
    server.control("begin next-step 1");
    Client client(server.gamePort());
    EXPECT_THAT(client.ask(10), ElementsAre("-1")); // before the login
    EXPECT_THAT(client.ask(1, login("somebody")), testing::Contains("1000001"));
    EXPECT_EQ(client.ask(3, {"2009331"})[0], "0");
    // Quotes, semicolons and # have a meaning in the files, so this name shows that they are
    // written and read back unharmed.
    EXPECT_EQ(client.ask(2, {"Tess; \"the\" #1"})[0], "0");
    EXPECT_EQ(client.ask(11)[4], "0") << "the first card of the day comes tomorrow";
    card = client.ask(14)[2];
    // The unknown id does not spoil the sale, and the 65 are for the real card alone.
    EXPECT_THAT(client.ask(31, {card, "no card"}), ElementsAre("0", "65"));
    // Has to be read here, as the server reports the card's going in a message of its own.
    EXPECT_THAT(client.read(7), ElementsAre("0", "0", card));
    EXPECT_THAT(client.answer(86, {"51"}), ElementsAre("0", "0", "4", "2022114", _, "1", "1", "0", _, "500"));
    EXPECT_EQ(client.answer(86, {"50"})[0], "1") << "a step that gives nothing";
    EXPECT_THAT(client.answer(12345), ElementsAre("-1"));
  }
  server::Server server(settings);
  Client client(server.gamePort()), other(server.gamePort());
  // The new account comes first after the restart, and its number shows that the server goes on
  // counting behind 1000001.
  EXPECT_EQ(other.ask(1, login("somebody else"))[1], "1000002");
  auto back = client.ask(1, login("somebody"));
  EXPECT_EQ(back[0], "0");
  EXPECT_EQ(back[3], "Tess; \"the\" #1");
  EXPECT_EQ(client.ask(86, {"51"})[0], "1") << "a step of the guide gives something once";
  EXPECT_THAT(client.ask(14), testing::Not(testing::Contains(card)));
  // The 65 for the card and the 500 from the guide are both in it.
  EXPECT_EQ(client.ask(10)[8], "100565");
}

TEST_F(ServerTest, KeepsAnAccountOfEachPlayerOnBothGameServers) {
  constexpr int level = 3;
  // A copy, so the fixture's own settings stay unchanged.
  server::Settings picked = settings;
  picked.account = server::Account::AsPicked;
  // The first start makes the accounts and the second finds them again. The same name leads to
  // level 1 on one port and to 40 on the other, both times.
  for (int start = 0; start < 2; start++) {
    server::Server server(picked);
    Client newcomer(server.gamePort()), veteran(server.veteranPort());
    for (Client* client : {&newcomer, &veteran}) client->ask(1, login("somebody"));
    EXPECT_EQ(newcomer.ask(10)[level], "1");
    EXPECT_EQ(veteran.ask(10)[level], "40");
  }
}

TEST_F(ServerTest, KeepsTeamsAndTheirPets) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::string a = "card-2009331", b = "card-2005331", c = "card-2001331", d = "card-1006113";
  struct Case {
    int command;
    Fields request, answer;
  };
  // The order matters: a pet can be put into a team only once it is owned, and the second place
  // only once 183 has opened it. Refused rows have to leave everything as it was for those that
  // follow.
  const std::vector<Case> cases = {
      {30, {"1", a, "nobody's"}, {"1"}},
      {30, {"1", a, a}, {"1"}},
      {30, {"1"}, {"1"}},
      {30, {"9", a}, {"1"}},
      {30, {"1", a, c, d}, {"0", "1", "0", "0", a, c, d}}, // keeps the others' places
      {215, {"1", a, a, "0", "0", "0", "0"}, {"1"}},
      {215, {"1", c, "0", a, "0", "0", "1000077"}, {"0", "1", c, "0", a, "0", "0", "1000077"}}, // with a hired hero
      {214, {"0", "9"}, {"1"}},
      {214, {"0", "4"}, {"0", "0", "4"}},
      {197, {"4", "3002322", "0"}, {"1"}}, // not the player's
      {195, {"3002322"}, {"0", "3002322", "2", "100"}},
      {195, {"3001321"}, {"0", "3001321", "1", "20000"}},
      {197, {"4", "3002322", "3001321"}, {"1"}}, // the second place is locked
      {197, {"4", "3002322", "0"}, {"0", "4", "3002322", "-1"}},
      {183, {"2", "1"}, {"0", "2", "100", "2", "1"}},
      {183, {"2", "1"}, {"2"}},
      {197, {"4", "3002322", "3002322"}, {"1"}},
      {197, {"4", "3002322", "3001321"}, {"0", "4", "3002322", "3001321"}},
  };
  for (auto& [command, request, answer] : cases)
    EXPECT_EQ(client.ask(command, request), answer) << command << " " << server::formatFields(request);
  // Sells a hero who stands in the team. Below, another has taken his place, the third place is
  // unchanged and the hired hero is gone.
  client.ask(31, {c});
  client.read(7);
  const auto places = client.ask(216), teams = client.ask(18);
  EXPECT_THAT(Fields(places.begin(), places.begin() + 8), ElementsAre("0", "1", d, "0", a, "0", "0", "0"));
  EXPECT_THAT(Fields(teams.begin(), teams.begin() + 4), ElementsAre("0", "4", "4", "4"));
  EXPECT_THAT(Fields(teams.end() - 2, teams.end()), ElementsAre("3002322", "3001321"));
}

TEST_F(ServerTest, ChecksNamesAndLinksMailAccounts) {
  server::Server server(settings);
  Client client(server.gamePort()), other(server.gamePort()), back(server.gamePort());
  client.ask(1, login("somebody"));
  other.ask(1, login("somebody else"));
  std::string wide;
  // Each of these characters counts as two, so 18 of them reach the limit of 36 and one more x is
  // too much, as are 37 of x.
  for (int i = 0; i < 18; i++) wide += "英";
  const std::pair<std::string, const char*> names[] = {{"Tess", "0"},     {"", "3"},   {std::string(37, 'x'), "3"},
                                                       {wide + "x", "3"}, {wide, "0"}, {"The Operator", "2"}};
  // Each accepted name replaces the one before. The wide one is the last accepted, so the other
  // player finds it taken.
  for (auto& [name, code] : names) EXPECT_EQ(client.ask(2, {name})[0], code) << name;
  EXPECT_EQ(other.ask(2, {wide})[0], "1");

  EXPECT_EQ(client.ask(99, {"mail-1"})[0], "0");
  // Linking the same mail account again is fine for its owner, while another player is refused.
  EXPECT_EQ(client.ask(99, {"mail-1"})[0], "0");
  EXPECT_EQ(other.ask(99, {"mail-1"})[0], "1");
  // The mail account stands behind 21 other fields, and the login then leads to the first player
  // without his usual name.
  Fields byMail(21, "0");
  byMail.insert(byMail.end(), {"mail-1", "127.0.0.1"});
  EXPECT_EQ(back.ask(1, byMail)[1], "1000001");
}

TEST_F(ServerTest, SendsPacksToOlderClients) {
  auto more = settings;
  more.packs = folder / "packs";
  fs::create_directories(more.packs);
  const std::string bytes(1000, 'x');
  std::ofstream(more.packs / "tables.zip") << bytes;
  server::Server server(more);
  // Opens a new line for each question. The two arguments are the versions of the tables and
  // pictures that the client has.
  const auto ask = [&](const char* tables, const char* pictures) {
    return Client(server.distributePort()).ask(2, {"0", "0", "1", "0", "3.4.1", tables, pictures, "1"});
  };
  const Fields offered = ask("2.3.60", "0");
  EXPECT_EQ(offered[0], "2");
  EXPECT_THAT(offered[4], HasSubstr("/packs/tables.zip"));
  // With the offered tables there is nothing left to fetch for them; with the offered pictures
  // too, the client goes on to the list.
  EXPECT_THAT(ask(offered[3].c_str(), "0")[4], "0");
  EXPECT_EQ(ask(offered[3].c_str(), offered[1].c_str())[0], "0");

  httplib::Client web("127.0.0.1", server.httpPort());
  EXPECT_EQ(web.Get("/packs/tables.zip")->body, bytes);
  // From byte 900 to the end, as -1 leaves the end open: the last 100 of 1000 bytes, with status
  // 206 for a part.
  auto rest = web.Get("/packs/tables.zip", {httplib::make_range_header({{900, -1}})});
  EXPECT_EQ(rest->status, 206);
  EXPECT_EQ(rest->body, bytes.substr(900));
  EXPECT_EQ(web.Get("/packs/none.zip")->status, 404);
  // A path that leads out of the folder of packs finds nothing.
  EXPECT_EQ(web.Get("/packs/../accounts")->status, 404);
  server.control("packs cut");
  // The line breaks off, so there is no result at all, while a broken pack arrives with half of
  // its bytes.
  EXPECT_FALSE(web.Get("/packs/tables.zip"));
  server.control("packs broken");
  EXPECT_EQ(web.Get("/packs/tables.zip")->body.size(), 500u);
}

TEST_F(ServerTest, LeadsFromTheListToTheGame) {
  server::Server server(settings);
  auto list = Client(server.distributePort()).ask(2, Fields(8, "1"));
  ASSERT_GT(list.size(), 12u);
  EXPECT_EQ(list[0], "0");
  EXPECT_EQ(list[9], std::to_string(server.gamePort()));

  httplib::Client web("127.0.0.1", server.httpPort());
  EXPECT_EQ(web.Get("/")->body, "127.0.0.1");
  EXPECT_EQ(web.Get("/notice.html")->status, 200);

  Client mail(server.accountPort());
  // Nobody has this account yet. After 1 has made it, 2 gives the same answer as the making did,
  // and a wrong hash gets a code of its own.
  EXPECT_THAT(mail.ask(2, {"a@b.c", "hash", "26"}), ElementsAre("1"));
  auto account = mail.ask(1, {"a@b.c", "hash", "26"});
  EXPECT_EQ(mail.ask(2, {"a@b.c", "hash", "26"}), account);
  EXPECT_THAT(mail.ask(2, {"a@b.c", "other", "26"}), ElementsAre("2"));
}

TEST_F(ServerTest, MakesLifeHardWhenTold) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));

  server.control("pieces on");
  server.control("late 50");
  // Taken before the request, so it covers the whole delay. The answer also comes in pieces and
  // has to be put together.
  auto start = std::chrono::steady_clock::now();
  EXPECT_EQ(client.ask(10)[0], "0");
  EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(50));
  server.control("late 0");

  // Puts a fixed answer in place of the real one; the same order without fields takes it away
  // again.
  server.control("answer 10 6; x");
  EXPECT_THAT(client.ask(10), ElementsAre("6", "x"));
  server.control("answer 10");
  enum { BattleSpeed = 15 };
  for (auto [level, speed] : {std::pair{"4", "1"}, {"5", "3"}}) {
    server.control(std::string("set level ") + level);
    EXPECT_EQ(client.ask(10)[BattleSpeed], speed);
  }
  server.control("push 401 0; 5");
  EXPECT_THAT(client.read(401), ElementsAre("0", "5"));

  server.control("silent on");
  // Shortens the wait for an answer that will not come. The usual patience returns before the
  // lines below.
  client.patience = 50;
  EXPECT_THROW(client.ask(10), io_error);
  server.control("silent off");
  client.patience = 15000;

  for (std::string order : {"rubbish", "drop"}) {
    // A new line for each order, since each of them leaves its line unusable.
    Client next(server.gamePort());
    next.ask(1, login("somebody"));
    server.control(order);
    EXPECT_THROW(next.read(0), io_error) << order;
  }
  httplib::Client web("127.0.0.1", server.httpPort());
  EXPECT_EQ(web.Post("/control", "dance", "text/plain")->status, 400);
}

TEST_F(ServerTest, NamesTheFaultyLine) {
  // The files' texts with the complaint that each must cause. All have their fault in the second
  // line, so the number in the message is checked too.
  for (auto& [text, complaint] : std::map<std::string, std::string>{
           {"0\n{coinz}\n", "7 test.txt:2: no value is named coinz"},
           {"0\n\"open\n", "7 test.txt:2: a quote is not closed"},
           {"0\n\"a\" b\n", "7 test.txt:2: a separator is missing behind a quote"},
       }) {
    fs::create_directories(folder / "game");
    fs::create_directories(folder / "new_player");
    std::ofstream(folder / "new_player/values.txt") << "coins = 5\n";
    std::ofstream(folder / "game" / "7 test.txt") << text;
    try {
      // Only the start matters: it has to throw, and the line after it is reached just when the
      // file was accepted.
      server::Server({.answers = folder, .data = folder / "data"});
      ADD_FAILURE() << "accepted: " << text;
    } catch (const std::runtime_error& error) { EXPECT_THAT(error.what(), HasSubstr(complaint)); }
  }
}

TEST_F(ServerTest, NamesAMisspeltFirstValue) {
  fs::create_directories(folder / "new_player");
  fs::create_directories(folder / "veteran");
  std::ofstream(folder / "new_player/values.txt") << "coins = 5\n";
  // Gives the message of a failed start, or an empty string if the server started, which then
  // fails the comparison.
  const auto complaint = [&](const server::Values& begin) {
    try {
      server::Server({.answers = folder, .data = folder / "data", .begin = begin});
    } catch (const std::runtime_error& error) { return std::string(error.what()); }
    return std::string();
  };
  EXPECT_THAT(complaint({{"coinz", {"7"}}}),
              HasSubstr("no value is named coinz in " + (folder / "new_player").string()));
  // The fault now lies in a file and not in the settings, so the message names file and line
  // instead of the folder alone.
  std::ofstream(folder / "veteran/rich.txt") << "coins = 7\ncoinz = 7\n";
  EXPECT_THAT(complaint({}), HasSubstr("veteran/rich.txt:2: no value is named coinz"));
}

// Each file of the server is cut at any place, such as by a full disk, when it has changed twice.
TEST_F(ServerTest, TakesTheCopyOfAFileThatWasCutShort) {
  const fs::path file = folder / "kept.txt", copy = folder / "kept.txt.before";
  // What a record holds when neither the file nor its copy can be read.
  const server::Values fresh = {{"coins", {"0"}}, {"level", {"1"}}, {"name", {}}};
  {
    server::Record record(file, fresh);
    // Two rounds, so that the file has level 40 and its copy the 39 from before.
    for (int level : {39, 40}) {
      record.set("level", level);
      record.set("name", "Old Oak");
      record.save();
    }
  }
  const auto read = [](const fs::path& file) {
    std::ifstream in(file);
    return std::string(std::istreambuf_iterator<char>(in), {});
  };
  const auto withoutComments = [](const std::string& text) { // as older servers wrote it
    // Drops the first line and the last one that begins with #, but keeps the line break before
    // it. Of "# a", "level = 1" and "# b", only "level = 1" and its line break remain.
    return text.substr(text.find('\n') + 1, text.rfind("\n#") - text.find('\n'));
  };
  // Read before the loop, which writes over both files.
  const std::string now = read(file), before = read(copy);
  for (bool isOld : {false, true}) {
    const std::string whole = isOld ? withoutComments(now) : now;
    // Tries each length from an empty file to the whole. Only the whole one may give 40; each cut
    // one has to give the 39 of the copy, and never a mixture.
    for (std::size_t size = 0; size <= whole.size(); size++) {
      std::ofstream(file) << whole.substr(0, size);
      std::ofstream(copy) << (isOld ? withoutComments(before) : before);
      // The first opening may put the files in order, and the second shows that what it left can
      // be read as well.
      for (auto start : {"first", "second"}) { // before anything has been saved
        const server::Record record(file, fresh);
        EXPECT_EQ(record.number("level"), size < whole.size() ? 39 : 40) << whole.substr(0, size) << start;
        EXPECT_EQ(record.text("name"), "Old Oak");
      }
    }
  }
  {
    server::Record once(folder / "once.txt", fresh);
    once.set("level", 40);
    once.save();
  }
  // Opening the file for writing empties it. It was saved just once, and even so a copy has to
  // exist.
  std::ofstream(folder / "once.txt").close();
  EXPECT_EQ(server::Record(folder / "once.txt", fresh).number("level"), 40) << "as most of the world's files";
  // As on a full disk, which takes no copies.
  for (auto ending : {".damaged", ".new"}) {
    fs::remove(file.string() + ending);
    // Folders with something in them stand where the server would write, so it can neither set the
    // damaged file aside nor write a new one. Files of these names go first, as they would block
    // the folders.
    fs::create_directories(file.string() + ending + "/in the way");
  }
  std::ofstream(file) << now.substr(0, now.size() / 2);
  for (auto start : {"first", "second"}) EXPECT_EQ(server::Record(file, fresh).number("level"), 39) << start;
  for (auto ending : {".damaged", ".new"}) fs::remove_all(file.string() + ending);
  // Without a copy the record starts from fresh values altogether, and the damaged half is set
  // aside under its own name.
  fs::remove(copy);
  std::ofstream(file) << now.substr(0, now.size() / 2);
  EXPECT_EQ(server::Record(file, fresh).values(), fresh) << "and not half of each";
  EXPECT_EQ(read(file.string() + ".damaged"), now.substr(0, now.size() / 2));
}

TEST_F(ServerTest, BearsOrdersWhileItStartsAndEnds) {
  server::Settings same = settings;
  // This server lives only for this line, to find a free port. All later starts use that port, so
  // the orders know where to go.
  same.httpPort = server::Server(settings).httpPort();
  std::atomic<bool> over = false;
  // Sends orders without a pause, whether a server is there or not, and ignores the results. The
  // test is that no start or end crashes or hangs.
  std::thread orders([&] {
    while (!over)
      for (auto order : {"set level 40", "packs good"})
        httplib::Client("127.0.0.1", same.httpPort).Post("/control", order, "text/plain");
  });
  for (int start = 0; start < 10; start++) server::Server server(same);
  // Has to come before the join, which would otherwise wait for ever. The thread uses variables of
  // this test, so it must be over before they go.
  over = true;
  orders.join();
}

TEST_F(ServerTest, EndsWhileABrowserKeepsASpareLine) {
  network::SocketChannel spare;
  // Outside the block, as it is set before the server ends and compared once it has ended.
  std::chrono::steady_clock::time_point end;
  {
    server::Server server(settings);
    // Connects and sends nothing, like a line that a browser opens in advance. The end of the
    // server must not wait long for it.
    spare.cconnect("127.0.0.1", server.httpPort(), 1000);
    httplib::Client("127.0.0.1", server.httpPort()).Get("/"); // by now it is accepted
    end = std::chrono::steady_clock::now();
  }
  EXPECT_LT(std::chrono::steady_clock::now() - end, std::chrono::seconds(4));
}

TEST(Fields, ComeBackAsTheyWere) {
  // Fields that would be misread if they were written bare: empty ones, blanks, separators,
  // quotes, backslashes and line breaks.
  const Fields odd = {"", "a b", " ", "a;b", "\"quoted\"", "#", "C:\\new", "two\nlines", "plain#"};
  EXPECT_EQ(server::parseFields(server::formatFields(odd)), odd);
  // Blanks around a field go and those within it stay, a pair of quotes is an empty field, and
  // nothing behind # counts, not even the 5.
  EXPECT_THAT(server::parseFields(" 1 ; a b;\t\"\" # rest; 5"), ElementsAre("1", "a b", ""));
}
