#pragma once

#include "foundation/Singleton.h"

#include <cstdint>
#include <string>
#include <vector>

enum class VIPType : std::int16_t { Adventure = 1, Tower = 2 };

namespace DB::Struct {

/// A pass: bought once, it unlocks the second row of rewards in one feature.
struct VIPData {
    int Id = 0;  ///< also the id of the shop product that sells it
    int PassType = 0;
    std::string Name;
    std::string Icon;
    std::string InboxIcon;
    std::string DetailsText;
    std::string Etc;

    bool active = false;  ///< the player owns it
};

}  // namespace DB::Struct

/// Lists the passes and hands each one to its feature. The records belong to the table of passes.
class VIPManager : public Singleton<VIPManager> {
public:
    using Pass = DB::Struct::VIPData;

    void addVIPData(Pass* pass);
    Pass* getData(int id) const;
    Pass* getData(VIPType type) const;  ///< the first of that kind
    const std::vector<Pass*>& getList() const { return passes_; }
    bool isActive(int id) const;
    bool isActive(VIPType type) const;

    void dailyReset();  ///< whenever the table releases its records

private:
    std::vector<Pass*> passes_;
};
