/*
 * Runs the desktop program as a separate process and judges it by its exit code, its pictures and
 * its two output streams. Each test has a temporary folder that serves as the working directory,
 * so relative names in the options end up there. Runs with the same --data folder follow on from
 * each other. One test also starts the separate server, reads the address that it prints and sends
 * it requests over a plain socket.
 */
#include "desktop/DataFolder.h"
#include "desktop/Folders.h"
#include "engine/graphics/Image.h"
#include "engine/storage/Files.h"
#include "tests/LocalSocket.h"
#include "tests/RealTime.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <sys/wait.h>

using namespace engine;
using testing::HasSubstr;

namespace {

/// The real program, on a computer without a display.
class Play : public testing::Test {
protected:
    /// Returns the exit code.
    int play(const std::string& options)
    {
        // Both display variables are removed for the run, and XDG_DATA_HOME keeps the default data
        // folder inside the test's own. Each run overwrites out and errors, so they have to be
        // read before the next one.
        const auto command = format("cd '%s' && env -u DISPLAY -u WAYLAND_DISPLAY XDG_DATA_HOME=home '%s' %s >out 2>errors", folder.path(),
                                    desktop::buildFolder() + "/desktop/play", options);
        const int status = std::system(command.c_str());
        // Gives -1 when the shell did not exit normally, which no expected code equals.
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    std::string read(const std::string& name) const { return Files::readText(folder.path(name)); }
    std::string errors() const { return read("errors"); }
    json::Document report() const { return json::parse(read("out")); }

    Size sizeOf(const std::string& picture) const
    {
        const Image image = Image::read(Files::readBytes(folder.path(picture)));
        return {float(image.width), float(image.height)};
    }

    TemporaryFolder folder;
};

/// Runs ./serve until the test ends.
class Serve {
public:
    explicit Serve(const TemporaryFolder& folder)
    {
        const std::string program = desktop::buildFolder() + "/serve", output = folder.path("address");
        process_ = fork();
        if (process_ == 0) {
            // Port 0 lets the system choose a free one, which is why the address has to be read
            // from the output. execl returns only on failure; then _exit ends the child without
            // running the exit handlers copied from the test.
            if (freopen(output.c_str(), "w", stdout)) execl(program.c_str(), "serve", "--port", "0", nullptr);
            _exit(1);
        }
        // The line break at the end shows that the whole line has been written, not just its
        // beginning.
        EXPECT_TRUE(waitUntil([&] { return Files::readText(output).ends_with('\n'); }));
        for (const std::string& word : split(Files::readText(output), " \n")) address = word;  // the last one
    }
    ~Serve()
    {
        kill(process_, SIGTERM);
        // Waiting after the signal collects the process, so no zombie remains and the server has
        // ended before the folder is removed.
        waitpid(process_, nullptr, 0);
    }

    /// Returns the server's answer.
    std::string tell(const std::string& what, const std::string& body) const
    {
        // The port is what follows the last colon of the address.
        const int line = LocalSocket::connectTo(toInt(split(address, ":").back()));
        const std::string request = format(
            "POST /local/%s HTTP/1.1\r\nHost: localhost\r\nConnection: close\r\nContent-Length: %d\r\n\r\n%s", what, body.size(), body);
        EXPECT_EQ(write(line, request.data(), request.size()), ssize_t(request.size()));
        std::string answer(10'000, 0);
        // recv gives -1 on an error, which would be a huge number as a size; it becomes 0, and the
        // answer is empty.
        answer.resize(std::size_t(std::max<ssize_t>(0, recv(line, answer.data(), answer.size(), 0))));
        close(line);
        return answer;
    }

    std::string address;

private:
    pid_t process_;
};

}  // namespace

TEST_F(Play, PlaysIntoPicturesOfTheWantedSizeAndReports)
{
    folder.write("tour", "0.25 shot early.png\n0.5 shot late.png\n");
    ASSERT_EQ(play("--no-window --fast --for 0.5 --size 180x400 --language ko --do tour --shot last.png --report"), 0) << errors();
    for (const char* picture : {"early.png", "late.png", "last.png"}) EXPECT_EQ(sizeOf(picture), (Size{180, 400})) << picture;
    // Half a second at 60 frames a second.
    EXPECT_EQ(json::getInt(report(), "frames"), 30);
    EXPECT_EQ(json::getDouble(report(), "gameSeconds"), 0.5);
    EXPECT_GT(json::getInt(report(), "peakMB"), 0);
}

TEST_F(Play, WithoutADisplayPlaysIntoAPictureAndLeavesThePlayersFolderAlone)
{
    ASSERT_EQ(play("--for 0.1 --size 90x160"), 0) << errors();
    EXPECT_EQ(sizeOf("play.png"), (Size{90, 160}));
    EXPECT_THAT(errors(), HasSubstr(folder.path("play.png")));
    EXPECT_FALSE(std::filesystem::exists(folder.path("home")));
}

TEST_F(Play, WithoutADisplayAndWithoutOptionsShowsABossFight)
{
    ASSERT_EQ(play(""), 0) << errors();
    EXPECT_EQ(sizeOf("play.png"), (Size{720, 1280}));
    EXPECT_THAT(errors(), HasSubstr("playing a boss fight"));
}

TEST_F(Play, EndsAtTheWantedSceneAndFailsWhenTimeRunsOutFirst)
{
    ASSERT_EQ(play("--no-drawing --until logo --for 600 --report"), 0) << errors();
    EXPECT_EQ(json::getInt(report(), "scene"), 6);
    EXPECT_LT(json::getDouble(report(), "gameSeconds"), 300);

    EXPECT_EQ(play("--no-drawing --fast --until 19 --for 1"), 1);
    EXPECT_THAT(errors(), HasSubstr("scene world-boss was not reached"));
}

TEST_F(Play, LogsInByItselfForNewAndReturningPlayers)
{
    // Both runs use the same data folder: the first makes the player and the second finds it.
    for (const char* player : {"new", "known"}) {
        ASSERT_EQ(play("--no-drawing --fast --until stage --for 120 --report --data state"), 0) << player << errors();
        // With -1 as the default, a report that lacks this field fails instead of passing as 0.
        EXPECT_EQ(json::getInt(report(), "warnings", -1), 0) << player << errors();
    }
}

TEST_F(Play, AFastRunContinuesFromTheDateAtWhichTheLastOneEnded)
{
    ASSERT_EQ(play("--no-drawing --fast --seed 3 --for 2 --data state"), 0) << errors();
    const std::int64_t first = toInt64(read("state/clock"));
    EXPECT_EQ(dateText(first), "2024-03-06T12:00:02");
    ASSERT_EQ(play("--no-drawing --fast --seed 3 --for 3 --data state"), 0) << errors();
    EXPECT_EQ(toInt64(read("state/clock")), first + 3);
}

TEST_F(Play, TwoRunsNeverShareAFolder)
{
    // Has to live until the program has run, as it holds the folder in this process.
    const desktop::DataFolder taken(*desktop::Options::read({"--data", folder.path("state")}));
    EXPECT_EQ(play("--no-drawing --fast --for 1 --data state"), 1);
    EXPECT_THAT(errors(), HasSubstr("running already"));
}

TEST_F(Play, PlaysOnASeparateServerWhichFailsAndSendsMailOnRequest)
{
    const Serve serve(folder);
    const std::string options = "--no-drawing --fast --for 300 --data state --server " + serve.address;
    ASSERT_EQ(play(options + " --until 12"), 0) << errors();

    EXPECT_THAT(serve.tell("mail", R"({"Player":1001,"Subject":"From the keeper","Ruby":50})"), HasSubstr("\"ResultCode\":0"));
    // Both requests come between the two runs, so the second one meets the failure when it opens
    // the mail, taps btn_retry and then finds the message.
    EXPECT_THAT(serve.tell("fail", R"({"Path":"Messages","Status":500})"), HasSubstr("\"ResultCode\":0"));
    folder.write("tour", R"(tap btn_login
        tap btn_story_skip
        wait 1
        tap btn_story_skip
        wait scene 12
        dismiss
        tap btn_side_mail
        tap btn_retry
        tap "From the keeper"
        wait PopupMessageDetail)");
    EXPECT_EQ(play(options + " --do tour"), 0) << errors();
}

TEST_F(Play, FailsWhenItCouldNotDoWhatWasAsked)
{
    folder.write("tour", "0 tap btn_nowhere\n");
    EXPECT_EQ(play("--no-drawing --fast --for 0.1 --do tour"), 1);
    EXPECT_THAT(errors(), HasSubstr("no btn_nowhere to tap"));
    EXPECT_EQ(play("--no-drawing --fast --for 0.1 --do missing"), 1);
    // An unknown option ends with 2, a run that missed its aim with 1.
    EXPECT_EQ(play("--fats"), 2);
}

TEST(Options, InvalidValuesAreRefused)
{
    // Some values are wrong by themselves, such as a size without a height; the last three lines
    // join options that do not go together.
    for (const char* line : {"--for", "--for 0", "--for 5s", "--until 21", "--until stag", "--seed -1", "--language xx", "--size 720",
                             "--size 0x5", "--server localhost", "--no-drawing --shot a.png", "--slow-line --server http://localhost:1",
                             "--server http://localhost:1 --player late"}) {
        EXPECT_FALSE(desktop::Options::read(split(line, " "))) << line;
    }
}
