#include "data/WorkingCopy.h"

#include "data/Database.h"
#include "engine/core/Log.h"
#include "engine/storage/Database.h"
#include "engine/storage/Files.h"

#include <cstdio>

namespace DB {

using engine::Files;

namespace {

std::string readShipped(const std::string& name) { return Files::readAsset("data/" + name); }

std::string hashOf(const std::string& path) { return engine::sha256(Files::readText(path)); }

/// Reads every page, because a file with a damaged end can still be opened.
bool encryptAndCheck(const std::string& path)
{
    if (!engine::Database::encrypt(path, Database::getKey())) return false;
    const auto database = engine::Database::open(path, Database::getKey());
    if (!database) return false;

    engine::Statement tables(*database, "SELECT name FROM sqlite_master");
    engine::Statement check(*database, "PRAGMA quick_check(1)");
    return tables.next() && check.next() && check.getText(0) == "ok";
}

/// The old copy stays unless the new one is complete and readable.
bool replaceCopy(const std::string& path, const std::string& content)
{
    const std::string beside = path + ".new";
    if (Files::write(beside, content) && encryptAndCheck(beside) && std::rename(beside.c_str(), path.c_str()) == 0) return true;
    engine::log::warn("could not make a working copy of the shipped database");
    Files::remove(beside);
    return false;
}

void copyUserData()
{
    const std::string path = Files::writablePath() + "Resources/data/userdata.db";
    if (Files::exists(path)) return;
    if (const std::string shipped = readShipped("userdata.db"); !shipped.empty()) Files::write(path, shipped);
}

}  // namespace

bool prepareWorkingCopy()
{
    copyUserData();

    // The note contains two hashes from the last start with a valid copy: one of the shipped file with its key, one of the copy.
    const std::string path = Database::getPath();
    const std::string notePath = path + ".source";
    const std::string note = Files::readText(notePath);
    const std::string shipped = readShipped("gamedata.db");
    const std::string source = engine::sha256(engine::sha256(shipped).append(Database::getKey()));
    const bool isKnownCopy = note.ends_with(hashOf(path));
    if (isKnownCopy && note.starts_with(source)) return true;

    const bool isDownloaded = !isKnownCopy && encryptAndCheck(path);
    if (!isDownloaded && !replaceCopy(path, shipped)) return isKnownCopy && encryptAndCheck(path);

    Files::write(notePath, source + " " + hashOf(path));
    return true;
}

}  // namespace DB
