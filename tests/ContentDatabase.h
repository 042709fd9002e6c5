#pragma once

#include "engine/storage/Sqlite.h"

#include <filesystem>
#include <stdexcept>
#include <string>

/// Writes an unencrypted database from SQL, replacing any existing file.
inline void writeDatabase(const std::filesystem::path& path, const std::string& sql)
{
    std::filesystem::create_directories(path.parent_path());
    std::filesystem::remove(path);
    const auto database = engine::sqlite::open(path.c_str(), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
    if (!engine::sqlite::run(database.get(), ("BEGIN;" + sql + ";COMMIT").c_str()))
        throw std::runtime_error(sqlite3_errmsg(database.get()));
}

/// SQL for a table of sounds with the ids 1 to `count`.
inline std::string manySounds(int count)
{
    return "CREATE TABLE tb_type_sound AS WITH RECURSIVE n(Id) AS (SELECT 1 UNION ALL SELECT Id + 1 FROM n LIMIT " + std::to_string(count) +
           ") SELECT Id, Id % 2 TypeVocal, 'sound/effect/effect_' || Id || '.ogg' Sound, '' Etc, 'what it sounds like' Descript FROM n";
}
