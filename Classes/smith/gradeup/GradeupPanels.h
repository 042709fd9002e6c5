#pragma once

// The upper half of the grade-up popup: what the next step will change.

#include "hero/model/HeroData.h"
#include "items/data/ItemData.h"
#include "ui/Screen.h"

#include <array>

class CardSlot;
class StatSlot;

/// One side of a comparison: the card, the two main stats, and below them the effects or the grade's skill.
class SlotGradeup : public engine::Layout {
public:
    static SlotGradeup* create() { return engine::make<SlotGradeup>(); }
    bool init() override;

    void setData(const DB::Struct::Hero::UserData& hero, bool isNext);  ///< at its grade or the next one
    void setData(const DB::Struct::Item::UserData& piece, bool isNext);
    void playGradeupAnimation(std::string_view name);

private:
    void setSubStat(std::string_view lines);

    CardSlot* card_ = nullptr;
    std::array<StatSlot*, 2> rows_{};
    engine::ScrollView* subStats_ = nullptr;
};

/// A hero or a piece of equipment, before and after a grade-up.
class ContainerGradeup : public engine::Layout {
public:
    static ContainerGradeup* create() { return engine::make<ContainerGradeup>(); }
    bool init() override;

    void setData(const DB::Struct::Hero::UserData& hero);
    void setData(const DB::Struct::Item::UserData& piece);
    void playGradeupAnimation(std::string_view name);

private:
    SlotGradeup* current_ = nullptr;
    SlotGradeup* next_ = nullptr;
    engine::Text* nextTitle_ = nullptr;
};

/// A piece of equipment with its main stats at its level and at the next one.
class ContainerBuildup : public engine::Layout {
public:
    static ContainerBuildup* create() { return engine::make<ContainerBuildup>(); }
    bool init() override;

    void setData(const DB::Struct::Item::UserData& piece);
    void playGradeupAnimation(std::string_view name);

private:
    CardSlot* card_ = nullptr;
    std::array<StatSlot*, 2> currentRows_{};
    std::array<StatSlot*, 2> nextRows_{};
};
