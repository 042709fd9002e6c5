/*
 * Forwards a named operation to the data table of the given type, which DataHelper creates on
 * first use. The void* functions do the work: they look up the table, and supply the empty result
 * themselves if there is none. The ValueMap overloads hold their own copy of the parameters and
 * pass its address on, so that pointer is valid only during the call.
 */
#include "data/FindData.h"

#include "data/DataHelper.h"

using engine::ValueMap;

namespace {

DB::UnitData* tableOf(FindData::Type type) { return DB::DataHelper::getInstance()->getUnitData(type); }

}  // namespace

int FindData::syncData(Type type, std::string_view name, const engine::json::Value& answer)
{
    auto* table = tableOf(type);
    return table ? table->syncData(name, answer) : 0;
}

void* FindData::getData(Type type, std::string_view name, void* parameters)
{
    auto* table = tableOf(type);
    return table ? table->getData(name, parameters) : nullptr;
}

const DB::Pointers& FindData::getList(Type type, std::string_view name, void* parameters)
{
    // Static because the function returns a reference, which must stay valid after the return.
    static const DB::Pointers nothing;
    auto* table = tableOf(type);
    return table ? table->getList(name, parameters) : nothing;
}

int FindData::getCnt(Type type, std::string_view name, void* parameters)
{
    auto* table = tableOf(type);
    return table ? table->getCnt(name, parameters) : 0;
}

void FindData::callbackData(Type type, std::string_view name, void* parameters, const DB::RowCallback& done)
{
    // The return matters: without it, done would be called with null after the table had already
    // handled the operation.
    if (auto* table = tableOf(type)) return table->callbackData(name, parameters, done);
    done(nullptr);
}

void FindData::callbackList(Type type, std::string_view name, void* parameters, const DB::ListCallback& done)
{
    if (auto* table = tableOf(type)) return table->callbackList(name, parameters, done);
    DB::Pointers nothing;
    done(nothing);
}

// &parameters is a pointer, so it selects the void* overload and not this one again.
void* FindData::getData(Type type, std::string_view name, ValueMap parameters) { return getData(type, name, &parameters); }
const DB::Pointers& FindData::getList(Type type, std::string_view name, ValueMap parameters) { return getList(type, name, &parameters); }
int FindData::getCnt(Type type, std::string_view name, ValueMap parameters) { return getCnt(type, name, &parameters); }

void FindData::callbackData(Type type, std::string_view name, ValueMap parameters, const DB::RowCallback& done)
{
    callbackData(type, name, &parameters, done);
}

void FindData::callbackList(Type type, std::string_view name, ValueMap parameters, const DB::ListCallback& done)
{
    callbackList(type, name, &parameters, done);
}
