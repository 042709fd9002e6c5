#include "ui/FigureSounds.h"

#include "app/AudioManager.h"
#include "engine/skeleton/Skeleton.h"

ui::FigureListener ui::playSoundsOf(const engine::Skeleton* figure, FigureListener others)
{
    return [figure, others = std::move(others)](const engine::SkeletonEvent& event) {
        if (event.name != "sound") return others(event);
        if (figure->isShown()) AudioManager::getInstance()->playSound(event.number);  // a stopped figure is only hidden, and plays on
    };
}
