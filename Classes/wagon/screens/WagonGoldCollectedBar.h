#pragma once

#include "engine/scene/Node.h"
#include "wagon/WagonData.h"

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// Shows how full the wagon is, centred on its position: the gold on the bar, or the percentage with the gold below.
class WagonGoldCollectedBar : public engine::Node {
public:
    static WagonGoldCollectedBar* create() { return engine::make<WagonGoldCollectedBar>(); }
    bool init() override;

    void setData(const DB::Struct::WagonInfoData* wagon, bool percentMode);
    void updateGold(const FloatsInteger& gold, bool animate);  ///< if animated, one step's gold flies up from the bar
    void stopAction();
    const FloatsInteger& getGold() const { return gold_; }

private:
    void playAction();

    const DB::Struct::WagonInfoData* wagon_ = nullptr;
    FloatsInteger gold_;
    bool percentMode_ = false;
    engine::LoadingBar* fill_ = nullptr;
    engine::Text* value_ = nullptr;
    engine::Text* gain_ = nullptr;
    engine::Text* title_ = nullptr;
};
