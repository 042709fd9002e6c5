/*
 * Shares one handle to the encrypted content database among nested opens. openGameDB() opens the
 * file if there is no handle yet and counts each success; closeGameDB() counts down and closes the
 * file at zero, so each successful open needs one close.
 */
#include "data/Database.h"

#include "engine/scene/Director.h"
#include "engine/storage/Database.h"
#include "engine/storage/Files.h"

namespace DB {

namespace {

constexpr std::string_view kKey = CONTENT_KEY;
// A key of another length or with other characters, capitals included, stops the build.
static_assert(kKey.size() == 32 && kKey.find_first_not_of("0123456789abcdef") == std::string_view::npos);

std::unique_ptr<Database> instance;

}  // namespace

Database* Database::getInstance()
{
    if (!instance) {
        instance.reset(new Database);
        instance->init();
    }
    return instance.get();
}

void Database::destroyInstance() { instance.reset(); }

Database::~Database() = default;

void Database::init()
{
    if (!isFileExist()) onExitApplication();
}

bool Database::initEncryptGameDB() { return engine::Database::encrypt(getPath(), kKey); }

const engine::Database* Database::openGameDB(std::string_view)
{
    if (!handle_) handle_ = engine::Database::open(getPath(), kKey);
    // A failed open isn't counted, so it needs no close, and the next call tries again.
    if (handle_) ++opens_;
    return handle_.get();
}

void Database::closeGameDB(const engine::Database*)
{
    if (opens_ > 0 && --opens_ == 0) handle_.reset();
}

bool Database::isFileExist() const { return engine::Files::exists(getPath()); }

void Database::onExitApplication() { engine::Director::end(); }

std::string Database::getPath() { return engine::Files::writablePath() + "Resources/data/gamedata.db"; }

std::string_view Database::getKey() { return kKey; }

}  // namespace DB
