// Tests the FTP client against a real server on this machine.
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "game/publisher/files/file_system.h"
#include "game/publisher/files/terminal.h"
#include "game/publisher/ftp/ftp_client.h"
#include "game/publisher/ftp/reliable_ftp_client.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

using namespace Pellion;

namespace {
// This bounds each wait, so that a hanging server makes a test fail: at least 10 s for the start
// of the server, and 20 s for a task.
constexpr int mostFrames = 20000;

// The parameter says whether the server encrypts its connections by TLS.
struct FtpServer : testing::TestWithParam<bool>, FreshData, Frames {
  static bool UsesTls() { return GetParam(); }

  FtpServer() {
    Directories::Create(served + "/base");
    // The certificate signs itself, so the client can trust it only by the file named in the
    // settings below. It names the address, because the client connects by address and not by a
    // host name.
    if (UsesTls())
      Terminal()
          .Schedule(
              "openssl",
              "req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -days 2 -keyout key.pem -out cert.pem "
              "-subj /CN=harbour -addext subjectAltName=IP:127.0.0.1",
              folder)
          .Run();

    // Finds a free port.
    int probe = socket(AF_INET, SOCK_STREAM, 0);
    socklen_t size = sizeof(place);
    // The port in `place` is still 0, so the system picks one, and getsockname writes it back.
    // From then on, `place` serves the server's settings, the client's address and the check
    // whether the server listens. The probe is closed to free the port for the server.
    EXPECT_EQ(bind(probe, Address(), size), 0);
    getsockname(probe, Address(), &size);
    close(probe);

    config = {.Host = fmt::format("ftp://127.0.0.1:{}/base//", ntohs(place.sin_port)),
              .Login = "anonymous",
              .Password = "open-sesame",
              .EnableSsl = UsesTls(),
              .AttemptRetryDelay = 100,
              .TrustedCertificates = UsesTls() ? folder + "/cert.pem" : ""};
  }
  ~FtpServer() override { Stop(); }

  sockaddr* Address() { return reinterpret_cast<sockaddr*>(&place); }
  // Starts the server. `more` has further lines for its settings.
  void Start(Text more = "") {
    // All logins and transfers must be encrypted, so a client that fell back to plain text would
    // be refused. Without the line on reuse, the server would demand that data connections
    // continue the TLS session of the control connection.
    if (UsesTls())
      more += fmt::format(
          "ssl_enable=YES\nallow_anon_ssl=YES\nforce_anon_logins_ssl=YES\nforce_anon_data_ssl=YES\nrequire_ssl_reuse="
          "NO\n"
          "rsa_cert_file={0}/cert.pem\nrsa_private_key_file={0}/key.pem\n",
          folder);
    auto settings = folder + "/server.conf";
    writeFile(
        settings,
        fmt::format(
            "listen=YES\nlisten_address=127.0.0.1\nlisten_port={}\nrun_as_launching_user=YES\nseccomp_sandbox=NO\n"
            "isolate=NO\nisolate_network=NO\nanonymous_enable=YES\nanon_root={}\nwrite_enable=YES\nanon_upload_enable="
            "YES\n"
            "anon_mkdir_write_enable=YES\nanon_other_write_enable=YES\nanon_world_readable_only=NO\n{}",
            ntohs(place.sin_port), served, more));

    server = fork();
    if (server == 0) {
      // The server becomes the leader of its own process group, so Stop can also reach the
      // processes that it forks for its connections.
      setsid();
      // If the tests crash before Stop, the kernel ends the server.
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      execl("/usr/sbin/vsftpd", "vsftpd", settings.c_str(), nullptr);
      // Reached only if the server can't be started. The child must leave at once, without running
      // the destructors and exit handlers of the tests it was copied from.
      _exit(1);
    }
    for (int i = 0; i < mostFrames && !IsListening(); ++i) usleep(500);
  }
  bool IsListening() {
    int probe = socket(AF_INET, SOCK_STREAM, 0);
    bool isOpen = connect(probe, Address(), sizeof(place)) == 0;
    close(probe);
    return isOpen;
  }
  void Stop() {
    // With 0, kill would hit the process group of the tests themselves. The check also lets the
    // destructor call Stop again after a test has done so.
    if (server <= 0) return;
    kill(-server, SIGKILL);
    // Collects the ended process, so that it doesn't remain as a zombie.
    waitpid(server, nullptr, 0);
    server = 0;
  }

  // Runs frames in real time, because the server doesn't use the game's clock.
  void PassUntil(const std::function<bool()>& isReached) {
    for (int i = 0; i < mostFrames && !isReached(); ++i) {
      usleep(1000);
      run(1);
    }
  }
  template <class T>
  T Await(Task<T> task) {
    // Once the task is done, `result` only has to hand over its value or throw its exception.
    PassUntil([&] { return task.isDone(); });
    return result(std::move(task), 0);
  }

  sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  Text served = folder + "/served", local = folder + "/local";
  FtpConfig config;
  pid_t server = 0;
};

// An FTP server that accepts every command, but needs 300 ms to delete a file, and as long to end the connection.
class SlowServer {
 public:
  // The socket listens before the address is published and the thread starts, so a client can't
  // come too early.
  SlowServer() {
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof(place);
    EXPECT_EQ(bind(_door, reinterpret_cast<sockaddr*>(&place), size), 0);
    getsockname(_door, reinterpret_cast<sockaddr*>(&place), &size);
    listen(_door, 1);
    url = fmt::format("ftp://127.0.0.1:{}", ntohs(place.sin_port));
    _serving = std::thread([this] { Serve(); });
  }
  ~SlowServer() {
    // The thread ends when its guest hangs up. A test must therefore connect once and let go of
    // the connection, or this would wait forever.
    _serving.join();
    close(_door);
  }
  Text url;

 private:
  void Serve() const {
    int guest = accept(_door, nullptr, nullptr);
    auto say = [&](const Text& line) { (void)!write(guest, (line + "\r\n").c_str(), line.size() + 2); };
    say("220 ready");
    char line[200];
    while (true) {
      // One read is taken as one command. This holds because the client waits for each reply
      // before it sends more.
      ssize_t size = read(guest, line, sizeof(line));
      if (size <= 0) break;

      auto command = Text(line, static_cast<size_t>(size)).substr(0, 4);
      if (command == "DELE" || command == "QUIT") usleep(300'000);

      // Only two commands need their own answer: 331 asks for the password, and 257 names the
      // current folder. PWD has just three letters, so the fourth character is the carriage
      // return.
      if (command == "USER") say("331 who");
      else if (command == "PWD\r") say("257 \"/\"");
      else say("250 done");
    }
    close(guest);
  }

  int _door = socket(AF_INET, SOCK_STREAM, 0);
  std::thread _serving;
};

// Answers each try to delete a file by the next letter of `moods`: "y" for yes, "n" for no, and "e" for an error.
struct Moody : ReliableFtpClient {
  explicit Moody(Text moods) : ReliableFtpClient(nullptr, {}), moods(std::move(moods)) {}
  Task<bool> DeleteFileAsync(Text) override {
    // More tries than letters make `at` throw, so a superfluous try can't go unnoticed.
    char mood = moods.at(tries);
    ++tries;
    if (mood == 'e') throw FtpClientException("try " + std::to_string(tries));
    co_return mood == 'y';
  }
  Text moods;
  size_t tries = 0;
};
}  // namespace

TEST_P(FtpServer, StoresListsFetchesAndDeletes) {
  Start();

  // These options have nothing to do with TLS. This way, the test tries both of their values.
  config.KeepAlive = GetParam();
  config.UsePassiveMode = GetParam();

  Ftp ftp(config);
  // A transfer in text mode could turn each of these line feeds into two characters. The content
  // stays equal only in binary mode.
  Text content(300000, '\n');
  writeFile(local, content);
  EXPECT_TRUE(Await(ftp.CreateFolderAsync(" /red kites/ ")));
  EXPECT_TRUE(Await(ftp.IsFolderExist("red kites")));
  // In a URL, the percent sign, the hash and the question mark have a meaning of their own, so the
  // client must encode them to reach this file.
  EXPECT_TRUE(Await(ftp.UploadFileAsync(local, "red kites\\50% #1?.bin")));
  EXPECT_EQ(readFile(served + "/base/red kites/50% #1?.bin"), content);
  EXPECT_EQ(Await(ftp.GetFileListAsync("red kites")), List<Text>{"50% #1?.bin"});
  writeFile(local, "old");
  EXPECT_TRUE(Await(ftp.DownloadFileAsync("red kites/50% #1?.bin", local)));
  EXPECT_EQ(readFile(local), content);
  EXPECT_TRUE(Await(ftp.DeleteFileAsync("red kites/50% #1?.bin")));
  EXPECT_EQ(Await(ftp.GetFileListAsync("red kites")), List<Text>());
}

TEST_P(FtpServer, WhatIsRefusedChangesNothing) {
  Start();
  config.Attempts = 1;
  Ftp ftp(config);
  writeFile(served + "/base/kept", "kept");
  writeFile(local, "good");
  EXPECT_THROW(Await(ftp.IsFolderExist("none")), FtpClientException);
  EXPECT_THROW(Await(ftp.DeleteFileAsync("none")), FtpClientException);
  EXPECT_THROW(Await(ftp.DownloadFileAsync("none", local)), FtpClientException);
  EXPECT_THROW(Await(ftp.DownloadFileAsync("kept", folder + "/none/file")), FtpClientException);
  // If the line break reached the server, the rest of the name would be a second command that
  // deletes the file. The list of files below shows that it didn't.
  EXPECT_THROW(Await(ftp.CreateFolderAsync("x\r\nDELE kept")), FtpClientException);
  // A wrong scheme is a mistake of the caller, so it has another exception than a refusal by the
  // server.
  EXPECT_THROW(Await(Ftp("http://127.0.0.1", "", "").IsFolderExist("")), std::logic_error);
  EXPECT_EQ(readFile(local), "good");
  EXPECT_EQ(filesIn(served + "/base"), List<Text>{"kept"});

  config.EnableSsl = true;
  config.TrustedCertificates = "";
  EXPECT_THROW(Await(Ftp(config).IsFolderExist("")), FtpClientException)
      << "the certificate isn't trusted, or there is none";
}

TEST_P(FtpServer, ACutDownloadKeepsTheOldFileAndIsTriedAgain) {
  Text content(2000000, 'x');
  writeFile(served + "/base/large", content);
  writeFile(local, "good");
  // At this rate the 2 MB need more than 6 s, which leaves time to stop the server in the middle.
  Start("anon_max_rate=300000\n");
  // The client object is gone after this line, so the task itself must keep alive what it needs.
  auto download = Ftp(config).DownloadFileAsync("large", local);
  // The download first goes to a file beside its target, named "local." and more. Once that has
  // some bytes, the transfer is under way.
  PassUntil([&] {
    return std::ranges::any_of(filesIn(folder), [&](const Text& name) {
      return name.starts_with("local.") && fileSize(folder + "/" + name) > 0;
    });
  });
  Stop();
  EXPECT_EQ(readFile(local), "good");
  // The server returns on the same port and without the limit. The waiting download finds it by
  // its own next try.
  Start();
  EXPECT_TRUE(Await(std::move(download)));
  EXPECT_EQ(readFile(local).size(), content.size());
}

INSTANTIATE_TEST_SUITE_P(Ftp, FtpServer, testing::Bool(),
                         [](const auto& info) { return info.param ? "Tls" : "Plain"; });

TEST(Ftp, WritesEachPathInOneWay) {
  for (const char* folder : {"a/b", "/a/b/", "\\a\\b", " /a/b "}) {
    EXPECT_EQ(FtpClient::NormalizePath(folder, /*directory=*/true), "/a/b/") << folder;
    EXPECT_EQ(FtpClient::NormalizePath(folder, /*directory=*/false), "/a/b") << folder;
  }
  // In the root, the slash at the start and the one at the end are the same, so it must not be
  // doubled.
  for (const char* root : {"", "/", "//"}) EXPECT_EQ(FtpClient::NormalizePath(root, /*directory=*/true), "/") << root;
}

// No frame may wait for the server. Such a frame would take 300 ms.
TEST(Ftp, ASlowServerHoldsUpNoFrame) {
  using Clock = std::chrono::steady_clock;
  Frames frames;
  SlowServer server;
  auto isDeleted = Ftp(server.url, "kite", "").DeleteFileAsync("old");
  Clock::duration longest{};
  // Only the frame itself is measured, not the sleep that gives the server time.
  auto frame = [&] {
    auto start = Clock::now();
    frames.run(1);
    longest = std::max(longest, Clock::now() - start);
    usleep(1000);
  };

  while (!isDeleted.isDone()) frame();
  EXPECT_TRUE(isDeleted.await_resume());
  for (int i = 0; i < 10; ++i) frame();  // the client now ends the connection
  // The limit is half of the server's delay: high enough for a slow machine, and low enough to
  // catch a single frame that waits.
  EXPECT_LT(longest, std::chrono::milliseconds(150));
}

// There is a pause after each error except the last one, and after each "no", even the last one.
TEST(Ftp, TriesAgainAfterAPause) {
  Frames frames;
  // A pause takes 1 s. With "eey", two errors bring two pauses before the yes. With "ene", the
  // pauses follow the first two tries, and the last error is thrown at once. Without any tries,
  // the answer is false.
  for (auto [moods, outcome, pauses] :
       {std::tuple{"eey", "true", 2}, {"nnn", "false", 3}, {"ene", "try 3", 2}, {"", "false", 0}}) {
    auto moody = makeObject<Moody>(moods);
    Ftp ftp(makeObject<ReliableFtpClient>(moody, FtpConfig{.Attempts = static_cast<int>(moody->moods.size())}));
    double start = gameClock.real;
    Text result;
    try {
      result = frames.result(ftp.DeleteFileAsync("kite")) ? "true" : "false";
    } catch (const FtpClientException& error) {
      result = error.what();
    }
    EXPECT_EQ(result, outcome);
    EXPECT_EQ(moody->tries, moody->moods.size());
    EXPECT_NEAR(gameClock.real - start, pauses, 0.1);
  }
}
