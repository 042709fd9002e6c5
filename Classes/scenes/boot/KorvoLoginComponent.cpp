#include "scenes/boot/KorvoLoginComponent.h"

#include "account/AuthController.h"
#include "app/EventLogManager.h"
#include "app/GameEvents.h"
#include "scenes/KorvoSceneController.h"

using namespace engine;

void KorvoLoginComponent::onAdd()
{
    userLogin_ = UserLogin::create();
    userLogin_->setName("UserLogin");
    userLogin_->setDelegate(this);
    getOwner()->addComponent(userLogin_);
    startListener_ = Events::listen(event::kStartLogin, [this](const Payload&) { userLogin_->start(); });
}

void KorvoLoginComponent::onRemove()
{
    userLogin_->setDelegate(nullptr);
    startListener_.stop();
}

void KorvoLoginComponent::login(bool ok)
{
    userLogin_->setDelegate(nullptr);
    if (!ok) return KorvoSceneController::closeApp();

    logDeed("act_login_succeed", {{"login", AuthController::getInstance()->getAuthType()}});
    end();
}
