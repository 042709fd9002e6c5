#pragma once

#include "data/Operations.h"

#include <any>
#include <array>

namespace DB {

struct TSqliteConnection;

/// The base of the data tables: rows of the content database and the player's records.
/// Code calls a table's typed functions, `DB::table<SoundDB>().find(1001)`; by name, requests pass their answers, and a few reads remain.
/// An unknown name warns and returns 0, false, null or nothing, and its callback is never called.
/// Everything that the operations return belongs to the table and is valid until its next reset. README.md shows how to write a table.
class UnitData {
public:
    enum Type : int {
        Artifact = 0,
        Equipment = 1,
        Skin = 2,
        PartyPassive = 3,
        Hero = 4,
        Stat = 6,
        Skill = 7,
        Cartoon = 8,
        Quest = 9,
        Mission = 10,
        UserService = 11,
        Stones = 12,
        DailyGift = 13,
        EventDailyGift = 14,
        FunctionBuff = 15,
        CollectStat = 16,
        Shop = 17,
        Effect = 18,
        Advertise = 19,
        GameContent = 20,
        FormationStat = 21,
        OwnedStat = 22,
        Sound = 23,
        Goods = 24,
        Ranking = 25,
        Wagon = 26,
        DropInfo = 27,
        Craft = 28,
        PvP = 29,
        StageMode = 30,
        Mode = 31,
        RenewMob = 32,
        Convenience = 33,
        Banner = 34,
        Tower = 35,
        VIP = 36,
        TalkBox = 37,
        WorldBoss = 38,
        ItemResource = 39,
    };

    UnitData();
    UnitData(const UnitData&) = delete;
    UnitData& operator=(const UnitData&) = delete;
    virtual ~UnitData();

    virtual bool init(TSqliteConnection* connection);  ///< clears the table and reads its rows; false stops the whole load
    virtual void clear() = 0;                          ///< frees all rows and records
    virtual void reset();                              ///< at a restart of the game

    // The pointer is nearly always to a parameter map, which exists only during the call.
    void* getData(std::string_view name, void* parameters);
    const Pointers& getList(std::string_view name, void* parameters);  ///< the table's next list operation refills it
    int getCnt(std::string_view name, void* parameters);
    int setData(std::string_view name, void* parameters);
    int createData(std::string_view name, void* parameters);
    int preloadData(std::string_view name, void* parameters);
    void callbackData(std::string_view name, void* parameters, const RowCallback& done);
    void callbackList(std::string_view name, void* parameters, const ListCallback& done);

    int syncData(std::string_view name, const engine::json::Value& answer);
    int setData(std::string_view name, const engine::json::Value& answer) { return syncData(name, answer); }

    bool isData(std::string_view name, const engine::ValueMap& parameters);
    const engine::ValueMap& getData(std::string_view name, const engine::ValueMap& parameters);
    const Maps& getList(std::string_view name, const engine::ValueMap& parameters);
    int setData(std::string_view name, const engine::ValueMap& parameters);
    void callbackData(std::string_view name, const engine::ValueMap& parameters, const MapCallback& done);
    void callbackList(std::string_view name, const engine::ValueMap& parameters, const MapsCallback& done);

    void setList(std::string_view name, Pointers rows);
    void callbackData(std::string_view name, Pointers rows, const RowCallback& done);

    void* getUserData() const { return userData_; }
    void setUserData(void* data) { userData_ = data; }

protected:
    virtual void load(const TSqliteConnection&) {}

    /// Makes a typed member function an operation: add<Op::GetData>("GetSoundData", &SoundDB::find, "Id").
    /// If a name is registered twice, the first registration counts.
    template <class Form, class Table, class Function, class... Keys>
    void add(std::string_view name, Function Table::* method, Keys... keys)
    {
        addHandler(Form::kIndex, name, Op::handler(Form(), static_cast<Table*>(this), method, results_, keys...));
    }

    /// A sync that passes each element of an array to the member function.
    template <class Table, class Function>
    void addSyncEach(std::string_view name, Function Table::* method)
    {
        const auto each = [table = static_cast<Table*>(this), method](const engine::json::Value& list) {
            for (const auto& element : engine::json::items(list)) (table->*method)(element);
            return 0;
        };
        addHandler(Op::Sync::kIndex, name, Op::Sync::Handler(each));
    }

private:
    void addHandler(int form, std::string_view name, std::any handler);
    template <class Form, class... Arguments>
    decltype(auto) run(std::string_view name, Arguments&&... arguments);

    std::array<std::map<std::string, std::any, std::less<>>, Op::kForms> handlers_;  ///< each contains the Handler of its form
    Pointers results_;
    void* userData_ = nullptr;
};

}  // namespace DB
