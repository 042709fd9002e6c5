#pragma once

#include "data/TSqliteConnection.h"

#include <memory>
#include <mutex>
#include <string>
#include <string_view>

namespace DB {

/// The working copy of the content database: read-only, and open only while the tables load. WorkingCopy.h puts it in place.
class Database {
public:
    static Database* getInstance();  ///< the first call ends the application if there is no working copy
    static void destroyInstance();
    ~Database();

    bool initEncryptGameDB();                                   ///< encrypts a plain copy; false if there is none
    const engine::Database* openGameDB(std::string_view = {});  ///< null if it can't be read, for example because the key is wrong
    void closeGameDB(const engine::Database* = nullptr);        ///< closes it when there has been one call for each open
    int getReferenceCount() const { return opens_; }
    std::mutex& getMutex() { return mutex_; }  ///< locked during a whole load

    bool isFileExist() const;
    void onExitApplication();

    static std::string getPath();
    static std::string_view getKey();

private:
    Database() = default;
    void init();

    std::mutex mutex_;
    std::unique_ptr<engine::Database> handle_;
    int opens_ = 0;
};

}  // namespace DB
