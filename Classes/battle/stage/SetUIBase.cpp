/*
 * Keeps a count of the components a screen has created but that have not yet reported; when
 * complete() brings it to zero, the delegate's nextStep() runs.
 */
#include "battle/stage/SetUIBase.h"

#include "foundation/FindComponent.h"
#include "ui/UIController.h"

using namespace engine;

void SetUIBase::onAdd()
{
    pending_ = 1;  // counts itself, because components may report before all are created
    setContentUI();
    complete();
}

void SetUIBase::complete()
{
    // After onRemove() the delegate is null, so late reports only lower the count.
    if (--pending_ == 0 && delegate_) delegate_->nextStep();
}

Component* SetUIBase::addToField(std::string_view className) { return add(UIController::getInstance()->getGameUI(), className); }

Component* SetUIBase::addToMenu(std::string_view className) { return add(UIController::getInstance()->getMenuUI(), className); }

Component* SetUIBase::add(Node* layer, std::string_view className)
{
    ++pending_;
    return FindComponent::create(layer, className, this);
}
