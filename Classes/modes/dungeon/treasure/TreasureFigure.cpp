/*
 * Loads a figure with its place, skin and sounds, using the blank one when the folder fails but
 * still naming it after that folder.
 */
#include "modes/dungeon/treasure/TreasureFigure.h"

#include "ui/FigureSounds.h"

using namespace engine;

Skeleton* addFigure(Node* parent, std::string_view folder, Vec2 position, std::string_view skin)
{
    Skeleton* figure = Skeleton::create(folder);
    if (!figure) figure = Skeleton::create("res/local/spine/dungeon/common/blank/");
    parent->addChild(figure, 0, folder);
    figure->setPosition(position);
    figure->setSkin(skin);
    figure->onEvent(ui::playSoundsOf(figure));
    return figure;
}
