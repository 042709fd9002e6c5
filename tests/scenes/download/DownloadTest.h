/*
 * Runs the real packc tool in a temporary folder that the server offers to the game, so that
 * downloads go the whole way from publishing to installed files. The key pair has to be made
 * before its public half is read into the configuration. A test then publishes contents, downloads
 * them through cdn() and compares installed() with them.
 */
#pragma once

#include "app/FinderLocaleManager.h"
#include "engine/host/Host.h"
#include "engine/storage/Config.h"
#include "engine/storage/Files.h"
#include "engine/storage/Pack.h"
#include "scenes/download/CDNController.h"
#include "tests/net/ConnectionTest.h"
#include "tests/tools/ToolRun.h"

#include <gmock/gmock.h>

#include <random>

/// A publisher with the test's own key, which the game trusts, and a server that offers what it publishes.
class DownloadTest : public ConnectionTest {
public:
    using Contents = std::map<std::string, std::string>;

    DownloadTest()
    {
        EXPECT_TRUE(ToolRun("packc", {"key", office.path("key")}).succeeded);
        configure("cdn.public.key", engine::Files::readText(office.path("key.pub")));
        server().setPackFolder(office.path("cdn"));
        FinderLocaleManager::getInstance()->setIsJsonFile(false);
        phone().set(engine::Host::Activity, "restartApp", [this](const auto&) { return ++restarts; });
    }
    ~DownloadTest() override
    {
        // Comes first, because the office folder and its archives are deleted right after this
        // body.
        waitUntil([] { return engine::Pack::pending() == 0; });
        engine::Config::setOverrides({});
    }

    static void configure(std::string_view key, engine::Value value)
    {
        engine::Config::addOverride(key, std::move(value));
        engine::Config::load();
    }

    /// Returns the path of the archive.
    std::string publish(const Contents& files, const std::string& abi = "", const std::string& key = "key") const
    {
        // Deleted on return; the archive itself lies in the office's cdn folder.
        const TemporaryFolder source;
        for (const auto& [name, content] : files) source.write(name, content);
        const ToolRun run("packc", {"publish", office.path(key), office.path("cdn"), source.path(), abi});
        EXPECT_TRUE(run.succeeded) << run.output;
        // The path is the first line of the output, or all of it when there is no line break.
        return run.output.substr(0, run.output.find('\n'));
    }

    /// Bytes that can't be compressed.
    static std::string noise(std::size_t size)
    {
        std::string bytes(size, 0);
        // The generator starts from its default seed, so equal sizes give equal bytes on each
        // call.
        std::ranges::generate(bytes, std::mt19937());
        return bytes;
    }

    static CDNController* cdn() { return CDNController::getInstance(); }
    static const DownloadStatus& status() { return cdn()->getStatus(); }

    /// All files below a folder of the writable path.
    Contents installed(const std::string& folder = "Resources") const
    {
        Contents files;
        // With an error code, a folder that does not exist gives an empty result instead of an
        // exception.
        std::error_code missing;
        const std::filesystem::path root = dataFolder().path(folder);
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root, missing)) {
            if (entry.is_regular_file()) files[entry.path().lexically_relative(root)] = engine::Files::readText(entry.path().string());
        }
        return files;
    }

    TemporaryFolder office;
    int restarts = 0;
};
