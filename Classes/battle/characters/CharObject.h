#pragma once

#include "battle/characters/CharInfoData.h"
#include "foundation/FloatsInteger.h"
#include "foundation/KorvoObject.h"

/// The fighter of every battle: a hero, a monster or an opponent in the league.
class CharObject : public KorvoObject {
public:
    static CharObject* create() { return engine::make<CharObject>(); }
    void reset() override;

    void spawn(engine::Vec2 position);
    void death();

    const CharInfoData& getInfoData() const { return infoData_; }
    void setInfoData(CharInfoData data) { infoData_ = std::move(data); }
    FloatsInteger getHp() const { return hp_; }
    void setHp(FloatsInteger hp) { hp_ = hp; }

private:
    CharInfoData infoData_;
    FloatsInteger hp_;
};
