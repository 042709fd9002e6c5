#include "tests/fuzz/Readers.h"

#include "app/StringTable.h"
#include "app/TimeManager.h"
#include "desktop/Folders.h"
#include "desktop/Workers.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Pictures.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/net/LocalTransport.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonLibrary.h"
#include "engine/storage/Files.h"
#include "engine/storage/Pack.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/PropertyList.h"
#include "engine/text/Label.h"
#include "foundation/FloatsInteger.h"
#include "league/core/PvPController.h"
#include "league/core/PvPDB.h"
#include "net/FailedRequests.h"
#include "net/GateRequests.h"
#include "net/QXServerManager.h"
#include "net/RequestOrder.h"
#include "net/SWebSocket.h"
#include "net/V2ErlUserInitData.h"
#include "net/V2Factory.h"
#include "server/Staff.h"
#include "tests/LayoutSource.h"

#include <plist/plist.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

using namespace engine;

namespace fuzz {
namespace {

namespace fs = std::filesystem;

const std::string kCorpus = desktop::sourceFolder() + "/tests/fuzz/corpus/";
const std::string kFigure = "res/local/spine/sample/knight/";
const std::string kPicture = "res/dev/ui/common/icon/img/icon_grade_star.png";

/// Writes to the writable folder, without waiting for the disk.
std::string write(std::string_view name, std::string_view content)
{
    const fs::path path = fs::path(Files::writablePath()) / name;
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << content;
    return path.string();
}

Inputs filesIn(const std::string& folder)
{
    std::set<std::string> paths;
    std::error_code none;
    for (const auto& entry : fs::directory_iterator(folder, none))
        if (entry.is_regular_file()) paths.insert(entry.path().string());
    Inputs contents;
    for (const std::string& path : paths) contents.push_back(Files::readText(path));
    return contents;
}

std::span<const std::uint8_t> bytesOf(std::string_view input)
{
    return {reinterpret_cast<const std::uint8_t*>(input.data()), input.size()};
}

void frames(int count)
{
    for (int i = 0; i < count; ++i) Director::step(0.1);
}

/// Shows what was read, which must not crash, either.
bool showForAFrame(Node* node)
{
    if (!node) return false;
    Director::getScene()->addChild(node);
    frames(1);
    node->getWorldBox();
    node->remove();
    return true;
}

// Texts.

bool readJson(std::string_view input) { return !json::copy(json::parse(input)).IsNull(); }

bool readStringTable(std::string_view input)
{
    StringTable table(write("table.json", input));
    table.refresh();
    return table.find("ui_0001_01") != nullptr;
}

bool readText(std::string_view input)
{
    Label* label = Label::create();
    label->setMarkedText(format(input, 12, "name", 2.5));
    label->setArea({120, 60});
    label->getLetterStart(label->getLetterAt(60));
    return showForAFrame(label);
}

bool readNumber(std::string_view input)
{
    toInt64(input);
    toDouble(input);
    dateText(readDate(input));
    const FloatsInteger amount(input);
    (amount * amount + amount).toString();
    return amount != FloatsInteger::ZERO;
}

/// The text in which another player's device describes a hero, and the log's list of heroes.
bool readLeagueText(std::string_view input)
{
    PvPController::getSupportStatMap(input);
    PvPController::getFormationStatMap(input);
    PvPController::getSkillStatMap(input);
    const bool namesHeroes = !DB::PvPDB::getBattleHeroes(std::string(input))[1].empty();
    return !PvPController::getBasicStatMap(input).empty() || namesHeroes;
}

// Files.

bool readPropertyList(std::string_view input) { return !PropertyList::parse(input).empty(); }

Inputs binaryPropertyLists()
{
    Inputs lists;
    for (const std::string& text : filesIn(kCorpus + "property_list")) {
        plist_t root = nullptr;
        char* bytes = nullptr;
        std::uint32_t size = 0;
        plist_from_xml(text.data(), std::uint32_t(text.size()), &root);
        plist_to_bin(root, &bytes, &size);
        lists.emplace_back(bytes, size);
        std::free(bytes);
        plist_free(root);
    }
    return lists;
}

bool readSheet(std::string_view input)
{
    write("sheet.png", Files::readText(kPicture));
    const std::string sheet = write("sheet.plist", input);
    const bool whole = Pictures::addSheet(sheet);
    Pictures::getSize("trimmed");
    Pictures::removeSheet(sheet);
    return whole;
}

bool readPicture(std::string_view input) { return Image::read(bytesOf(input)).width > 0; }

bool readLayout(std::string_view input) { return showForAFrame(LayoutLoader::build(bytesOf(input))); }

bool playFigure(std::string_view skeleton, std::string_view atlas)
{
    write("figure/skeleton.skel", skeleton);
    write("figure/skeleton.atlas", atlas);
    const std::string folder = Files::writablePath() + "figure";
    Skeleton* figure = Skeleton::create(folder);
    SkeletonLibrary::drop(folder);
    if (!figure) return false;
    for (const auto& animation : figure->getData().animations) {
        figure->play(animation.name, true);
        figure->advance(0.35f);
        figure->getBoundingBox();
    }
    return showForAFrame(figure);
}

bool readSkeleton(std::string_view input) { return playFigure(input, Files::readText(kFigure + "skeleton.atlas")); }
bool readAtlas(std::string_view input) { return playFigure(Files::readText(kFigure + "skeleton.skel"), input); }

/// Whatever was in the file, the next value must be saved.
bool readPreferences(std::string_view input)
{
    Preferences::close();
    for (const char* beside : {"preferences.db-wal", "preferences.db-shm"}) Files::remove(beside);
    write("preferences.db", input);
    const bool whole = Preferences::getText("name") == "Brask";
    Preferences::setInt("stage", 13);
    Preferences::close();
    if (Preferences::getInt("stage") != 13) throw std::runtime_error("the preferences keep nothing any more");
    return whole;
}

Inputs preferenceFiles()
{
    Preferences::setText("name", "Brask");
    Preferences::setInt("stage", 12);
    Preferences::setFloat("volume", 0.5f);
    Preferences::setBool("agreed", true);
    Preferences::close();
    return {Files::readText(Files::writablePath() + "preferences.db")};
}

bool readPack(std::string_view input)
{
    bool installed = false;
    Pack::install(write("pack.zip", input), "pack", [&](Pack::Result result) { installed = result == Pack::Result::Installed; });
    desktop::waitForWorkers();
    Files::removeFolder("pack");
    return installed;
}

Inputs packs()
{
    const std::string path = Files::writablePath() + "sample.zip", content(300, 'a');
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    zip_dir_add(archive, "lua", 0);
    for (const char* name : {"lua/main.lua", "version.plist"})
        zip_file_add(archive, name, zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    for (zip_uint64_t entry = 0; entry < 3; ++entry) zip_file_set_dostime(archive, entry, 0, 0x21, 0);
    zip_close(archive);
    return {Files::readText(path)};
}

// Server answers. The samples contain row.json, which has all members that the readers look for.

void useServer(LocalServerFunctions server)
{
    QXServerManager::getInstance()->setGameURL("http://game.local");
    SWebSocket::getInstance()->dailyReset();
    Transport::use(std::make_unique<LocalTransport>(std::move(server)));
}

std::string envelope(const std::string& object, const std::string& list)
{
    return format(R"({"RequestMethod":"m","ResultCode":0,"ResultReference":"","EventState":0,"ResponseObject":%s,"ResponseList":[%s]})",
                  object, list);
}

std::string row() { return json::text(json::parse(Files::readText(kCorpus + "row.json"))); }

/// Whether the request has reached the server, and its callback was called.
bool isAnswered(std::string_view body, const std::function<void(Callback<void(int)>)>& send)
{
    const auto asked = std::make_shared<bool>(), told = std::make_shared<bool>();
    LocalServerFunctions server;
    server.answer = [asked, body = std::string(body)](const HttpRequest&) {
        *asked = true;
        return LocalAnswer{{true, 200, {}, body, {}}};
    };
    useServer(std::move(server));
    send([told](int) { *told = true; });
    frames(2);
    *RequestOrder::getInstance() = {};  // otherwise a change without a valid answer would hold up everything after it
    FailedRequests::getInstance()->reset();
    return *asked && *told;
}

bool isAnswered(ServerRequest* made, std::string_view body)
{
    const Hold<ServerRequest> request = made;
    return request && isAnswered(body, [&](Callback<void(int)> done) {
               request->setResponseCallback(std::move(done));
               request->requestData({{"Id", 1}, {"Clear", 1}, {"PlayValue", 1}, {"PvPType", 1}, {"Nickname", "Brask"}});
           });
}

/// The input has the number of a request type, a line break, and the answer.
bool readAnswer(std::string_view input)
{
    return isAnswered(GameServer::V2Factory::create(GameServer::V2Type(toInt(input))), input.substr(input.find('\n') + 1));
}

Inputs answers()
{
    constexpr int kLastKind = 400;
    Inputs all;
    for (int kind = 0; kind <= kLastKind; ++kind) {
        const auto type = GameServer::V2Type(kind);
        if (!GameServer::V2Factory::has(type)) continue;
        all.push_back(format("%d\n%s", kind, envelope(row(), row())));
        all.push_back(format("%d\n%s", kind, envelope("null", row())));
    }
    return all;
}

/// The lists that are only read at login.
bool readSnapshot(std::string_view input) { return isAnswered(new GameServer::V2ErlUserInitData, input); }

/// Answers from the gate server and for the clock, which are requested in other ways.
bool readGateAnswer(std::string_view input)
{
    const bool isGateTold = isAnswered(QXServerFactory::create(QXType::UserCheck), input);
    const bool isStoreTold = isAnswered(QXServerFactory::create(QXType::InAppPurchase), input);
    return isAnswered(input, [](Callback<void(int)> done) { TimeManager::getInstance()->syncTimeGMT([done] { done(0); }); }) &&
           isGateTold && isStoreTold;
}

Inputs gateAnswers() { return {format(R"({"status":200,"response":%s,"ResponseObject":{"Time":"1709726400"}})", row())}; }

bool readPush(std::string_view input)
{
    const auto game = std::make_shared<std::shared_ptr<LocalPeer>>();
    LocalServerFunctions server;
    server.answer = [](const HttpRequest&) { return LocalAnswer{{true, 200, {}, envelope("null", ""), {}}}; };
    server.opened = [game](const std::string&, std::shared_ptr<LocalPeer> peer) { return bool(*game = std::move(peer)); };
    useServer(std::move(server));
    SWebSocket::getInstance()->heartbeat();
    frames(2);
    if (!*game) return false;
    std::exchange(*game, nullptr)->send(std::string(input));
    frames(2);
    return true;
}

/// The lists of a real snapshot, each with only its first rows. Their ids exist in the tables, so they get furthest.
Inputs snapshotOf(std::string_view player)
{
    constexpr std::size_t kRowsKept = 3;
    server::Server game("", [] { return 1'709'726'400; });
    game.setWelcome({server::savedPlayer(player).value()});
    game.answer({"POST", "/api/User/Infos/Create/2/phone"});
    auto answer = server::Json::parse(game.answer({"POST", "/erl/cmd/1001/10011?userKey=" + game.openSession(1001), "{}"}).body);

    Inputs all;
    for (server::Json& command : answer["ResponseList"].items()) {
        auto& rows = command.items().at(1)["List"].items();
        rows.resize(std::min(rows.size(), kRowsKept));
        all.push_back(envelope("null", command.text()));
    }
    return all;
}

Inputs pushes()
{
    Inputs all = snapshotOf("mid");
    const std::string data = format(R"({"List":[%s],%s)", row(), row().substr(1));
    for (const std::string& command : split(Files::readText(kCorpus + "commands.txt"), " \n"))
        all.push_back(envelope("null", format("[%s,%s]", command, data)));
    return all;
}

}  // namespace

Inputs Reader::wholeInputs() const
{
    Inputs inputs = filesIn(kCorpus + name);
    if (samples)
        for (std::string& sample : samples()) inputs.push_back(std::move(sample));
    return inputs;
}

Inputs Reader::damagedInputs() const { return filesIn(kCorpus + name + "/damaged"); }

const std::vector<Reader>& readers()
{
    static const std::vector<Reader> all = {
        {"json", readJson},
        {"string_table", readStringTable},
        {"text", readText},
        {"number", readNumber},
        {"league_text", readLeagueText},
        {"property_list", readPropertyList, binaryPropertyLists},
        {"sheet", readSheet},
        {"picture", readPicture, [] { return Inputs{Files::readText(kPicture)}; }},
        {"layout", readLayout, [] { return Inputs{layoutFile(Files::readText(kCorpus + "every_kind.layout"))}; }},
        {"skeleton", readSkeleton, [] { return Inputs{Files::readText(kFigure + "skeleton.skel")}; }},
        {"atlas", readAtlas, [] { return Inputs{Files::readText(kFigure + "skeleton.atlas")}; }},
        {"preferences", readPreferences, preferenceFiles},
        {"pack", readPack, packs},
        {"answer", readAnswer, answers},
        {"snapshot", readSnapshot, [] { return snapshotOf("mid"); }},
        {"gate", readGateAnswer, gateAnswers},
        {"push", readPush, pushes},
    };
    return all;
}

}  // namespace fuzz
