#include "engine/scene/App.h"

#include "engine/scene/Director.h"

namespace engine {

namespace {

App* latest = nullptr;

}  // namespace

App::App() { latest = this; }

App::~App()
{
    if (latest == this) latest = nullptr;
}

App* App::current() { return latest; }

void App::onQuit() { Director::end(); }

}  // namespace engine
