#pragma once

#include "engine/scene/Node.h"
#include "foundation/FloatsInteger.h"

class AnimComponent;
namespace engine {
class Text;
}

/// The short notice above the title when a battle power has changed: the new value, and the change beside it.
class UICharBattlePower : public engine::Node {
public:
    /// The menu layer has one, created on first use. A change of zero isn't shown.
    static void show(const FloatsInteger& total, const FloatsInteger& change);
    static void dismiss();

    static UICharBattlePower* create() { return engine::make<UICharBattlePower>(); }
    bool init() override;

    void updateBattlePower(const FloatsInteger& total, const FloatsInteger& change);  ///< replaces the one shown
    void reset();

private:
    void actionAddBattlePower(const std::string& gain);

    AnimComponent* animation_ = nullptr;
    engine::Text* total_ = nullptr;
    engine::Text* change_ = nullptr;
};
