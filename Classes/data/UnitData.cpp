#include "data/UnitData.h"

#include "engine/core/Log.h"

namespace DB {

using engine::ValueMap;

UnitData::UnitData() = default;
UnitData::~UnitData() = default;

void UnitData::addHandler(int form, std::string_view name, std::any handler) { handlers_[form].emplace(name, std::move(handler)); }

bool UnitData::init(TSqliteConnection* connection)
{
    reset();
    load(*connection);
    return true;
}

void UnitData::reset()
{
    results_.clear();
    clear();
}

template <class Form, class... Arguments>
decltype(auto) UnitData::run(std::string_view name, Arguments&&... arguments)
{
    using Handler = typename Form::Handler;
    using Result = typename Handler::result_type;

    const auto& handlers = handlers_[Form::kIndex];
    if (const auto found = handlers.find(name); found != handlers.end()) return std::any_cast<const Handler&>(found->second)(arguments...);

    engine::log::once("a table lacks the operation %s of this form", name);
    if constexpr (std::is_reference_v<Result>) {
        static const std::decay_t<Result> nothing;
        return static_cast<Result>(nothing);
    } else {
        return Result();
    }
}

void* UnitData::getData(std::string_view name, void* parameters) { return run<Op::GetData>(name, parameters); }
const Pointers& UnitData::getList(std::string_view name, void* parameters) { return run<Op::GetList>(name, parameters); }
int UnitData::getCnt(std::string_view name, void* parameters) { return run<Op::GetCnt>(name, parameters); }
int UnitData::setData(std::string_view name, void* parameters) { return run<Op::SetData>(name, parameters); }
int UnitData::createData(std::string_view name, void* parameters) { return run<Op::CreateData>(name, parameters); }
int UnitData::preloadData(std::string_view name, void* parameters) { return run<Op::PreloadData>(name, parameters); }
int UnitData::syncData(std::string_view name, const engine::json::Value& answer) { return run<Op::Sync>(name, answer); }
bool UnitData::isData(std::string_view name, const ValueMap& parameters) { return run<Op::IsData>(name, parameters); }
const ValueMap& UnitData::getData(std::string_view name, const ValueMap& parameters) { return run<Op::GetMap>(name, parameters); }
const Maps& UnitData::getList(std::string_view name, const ValueMap& parameters) { return run<Op::GetMaps>(name, parameters); }
int UnitData::setData(std::string_view name, const ValueMap& parameters) { return run<Op::SetMap>(name, parameters); }
void UnitData::setList(std::string_view name, Pointers rows) { run<Op::SetList>(name, rows); }
void UnitData::callbackData(std::string_view name, Pointers rows, const RowCallback& done) { run<Op::CallbackRows>(name, rows, done); }

void UnitData::callbackData(std::string_view name, void* parameters, const RowCallback& done)
{
    run<Op::CallbackData>(name, parameters, done);
}

void UnitData::callbackList(std::string_view name, void* parameters, const ListCallback& done)
{
    run<Op::CallbackList>(name, parameters, done);
}

void UnitData::callbackData(std::string_view name, const ValueMap& parameters, const MapCallback& done)
{
    run<Op::CallbackMap>(name, parameters, done);
}

void UnitData::callbackList(std::string_view name, const ValueMap& parameters, const MapsCallback& done)
{
    run<Op::CallbackMaps>(name, parameters, done);
}

}  // namespace DB
