/*
 * Keeps one shared list of raw pointers to the holders, which join it in their constructor and
 * leave it in their destructor. Loading takes a holder's key to the stored text and hands that to
 * LoadContextFromJson; saving goes the other way and then tells the listener.
 */
#include "game/board/data/context_holder.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "foundation/settings/json_file_system.h"

namespace game {
namespace {

struct PooledContexts : foundation::Singleton<PooledContexts> {
    std::vector<ContextHolderBase*> holders;
};

// By place: a listener may make or end holders.
void WalkContexts(const char* name, const std::function<void(ContextHolderBase&)>& visit) {
    engine::Console::Write(engine::ConsoleEntry::Log, name);
    // The size and the element are read anew in each round, because a visit that makes a holder
    // can reallocate the vector and would break an iterator.
    for (size_t place = 0; place < ContextPool::List().size(); ++place)
        visit(*ContextPool::List()[place]);
}

}  // namespace

ContextHolderBase::ContextHolderBase() {
    ContextPool::Add(*this);
}

ContextHolderBase::~ContextHolderBase() {
    // After a Reset the holder may no longer be listed, and then this erases nothing.
    std::erase(PooledContexts::Instance().holders, this);
}

bool ContextHolderBase::LoadContext() {
    if (!key.empty()) return LoadContextFromJson(foundation::JsonFileSystem::Current().LoadContext(key));
    engine::Console::Write(engine::ConsoleEntry::Warning,
                           "ContextHolder key is null for Type : " + engine::NameOf(RecordType()));
    LoadContextFromJson("");
    return true;
}

void ContextHolderBase::SaveContext(Listener listener) {
    // Without this test ContextToJson would load the record through GetRecord, only to write it
    // back.
    if (!HasRecord()) return;
    const std::string text = ContextToJson();
    foundation::JsonFileSystem::Current().SaveContext(key, text);
    if (listener == Listener::Tell && OnSaveContext) OnSaveContext(text);
}

const std::vector<ContextHolderBase*>& ContextPool::List() {
    return PooledContexts::Instance().holders;
}

void ContextPool::Add(ContextHolderBase& holder) {
    PooledContexts::Instance().holders.push_back(&holder);
}

void ContextPool::Reset() {
    PooledContexts::Instance().holders.clear();
}

void ContextPool::LoadAllContext() {
    WalkContexts("LoadAllContext", &ContextHolderBase::LoadContext);
}

void ContextPool::SaveAllContext() {
    WalkContexts("SaveAllContext", [](ContextHolderBase& holder) { holder.SaveContext(); });
}

}  // namespace game
