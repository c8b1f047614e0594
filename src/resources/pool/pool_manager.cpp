/*
 * Keeps copies of scene templates for reuse and moves them through three states. GetItem takes a
 * Prepared copy or makes one and marks it Occupied; Abandon marks it Abandoned and queues it, and
 * the Recycle pass of a later frame makes it Prepared again, while AbandonImmediate goes the whole
 * way at once. Pools are keyed by lower-case name and list their copies in every state, whereas
 * the queue holds those waiting for the pass. A destroyed copy reports through Forget, so that
 * neither keeps a dangling pointer.
 */
#include "resources/pool/pool_manager.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/stopwatch.h"
#include "foundation/settings/configuration.h"
#include "resources/pool/pool_recorder.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include <fmt/format.h>

namespace resources {

using namespace engine;
using foundation::Debugger;

namespace {

// A long warm-up gives the frame back after this time.
constexpr long warmUpMilliseconds = 34;

// Whether it stands under something that is being destroyed, which would take it along.
bool IsLeaving(const SceneObject& object) {
    // The climb starts at the object itself and stops at the first one that no longer exists.
    // Running out of parents means that nothing above is going.
    const SceneObject* above = &object;
    while (above && above->Exists())
        above = above->Parent();
    return above != nullptr;
}

// The throw ends the call even where the assertion returns, which the callers rely on: they use
// the result they asked for without a further test.
[[noreturn]] void Fail(const std::string& problem) {
    Debugger::Assert(false, problem);
    throw std::runtime_error(problem);
}

}  // namespace

void PoolManager::Init() {
    idle = &Object().AddChild("Idle");
    idle->SetActive(false);
    setting = PoolSetting::Load();
    for (const std::string& name : setting.templates) {
        // A listed name without a template is passed over here and fails when it is first asked
        // for.
        if (GetScene().Assets().templates.Contains(name)) RegisterPool(name, name);
    }
    recycling = FrameLoop::Current().On(FramePhase::Pools, [this] { Recycle(); });
    if (!foundation::Configuration::Get("QJPoolRecordModeToDevice", false)) return;
    if (foundation::Configuration::Get("QJPoolRecordSimpleMode", false)) {
        auto simple = std::make_unique<PoolSimpleRecorder>();
        // The subscription needs the concrete type, since IPoolRecorder has no event methods; so
        // it comes before the pointer is handed to the member.
        subjects.SubscribeSubjects(*simple);
        recorder = std::move(simple);
    } else {
        auto detailed = std::make_unique<PoolRecorder>();
        subjects.SubscribeSubjects(*detailed);
        recorder = std::move(detailed);
    }
}

void PoolManager::WhenDestroyed() {
    // Copies that are destroyed after this still call Forget, which then finds neither pool nor
    // queue entry.
    pools.clear();
    prepareQueue.clear();
}

bool PoolManager::Contains(std::string_view itemName) const {
    return pools.contains(ToLower(itemName));
}

bool PoolManager::RegisterPool(std::string_view itemName, std::string_view templateName) {
    if (Contains(itemName)) {
        Debugger::Verbose("The object " + std::string(itemName) + " is Already registered.");
        return false;
    }
    if (!GetScene().Assets().templates.Contains(templateName)) {
        Debugger::Assert(false, "there is no template " + std::string(templateName));
        return false;
    }
    pools[ToLower(itemName)].templateName = templateName;
    return true;
}

bool PoolManager::UnregisterPool(std::string_view itemName) {
    const auto found = pools.find(ToLower(itemName));
    if (found == pools.end()) {
        Debugger::Verbose("The object " + std::string(itemName) + " is Already unregistered.");
        return false;
    }
    ClearPooledObjects(found->second);
    pools.erase(found);
    return true;
}

PoolManager::PoolInfo& PoolManager::Require(const std::string& itemName) {
    const std::string key = ToLower(itemName);
    const auto known = pools.find(key);
    if (known != pools.end()) return known->second;

    const auto names = GetScene().Assets().templates.Names();
    // Both sides are compared in lower case, so "customPiece" finds the template "CustomPiece",
    // whose own spelling is kept for Create. The returned reference survives later registrations,
    // because a map does not move its entries.
    const auto found = std::ranges::find(names, key, &ToLower);
    if (found == names.end()) Fail(itemName + " is not located");
    PoolInfo& pool = pools[key];
    pool.templateName = *found;
    return pool;
}

Task<> PoolManager::CheckTemplateAsync(std::string itemName) {
    if (Contains(itemName)) co_return;
    // The manager can be destroyed during the wait, and the handle shows this where a bare pointer
    // could not.
    const Handle<PoolManager> self(this);
    co_await NextFrame();
    if (!self) throw TaskCancelled();
    Require(itemName);
}

Recycler& PoolManager::Make(PoolInfo& pool, const std::string& itemName, InstantiateReason reason) {
    // Under an object that is off, so that the copy is first switched on where it is wanted.
    SceneObject* object = GetScene().Assets().templates.Create(pool.templateName, *idle);
    if (!object) Fail(itemName + " can't be made");
    Recycler& recycler = object->GetOrAdd<Recycler>();
    if (reason == InstantiateReason::GetItem) {
        Debugger::Debug(fmt::format("<color=orange>GetObject:Instantiate: {}, {}</color>", pool.templateName,
                                    pool.pooledObjects.size()));
    }
    recycler.itemName = itemName;
    recycler.home = this;
    pool.pooledObjects.push_back(&recycler);
    recycler.Release();
    // Listeners hear of a new copy once it is in the pool, and before GetItem tells them it was
    // handed out. PoolRecorder depends on this order, as it expects an idle copy to hand out.
    for (IPoolEvent& listener : subjects.GetSubject<IPoolEvent>())
        listener.OnInstantiate(itemName, reason);
    return recycler;
}

SceneObject& PoolManager::GetItem(const std::string& itemName, SceneObject* parent) {
    PoolInfo& pool = Require(itemName);
    const auto prepared = std::ranges::find_if(pool.pooledObjects, &Recycler::IsPrepared);
    Recycler& recycler =
        prepared != pool.pooledObjects.end() ? **prepared : Make(pool, itemName, InstantiateReason::GetItem);
    SceneObject& object = recycler.Object();
    const Vec3 place = object.WorldPosition();
    object.SetParent(parent ? *parent : GetScene().Root());
    // A rectangle is placed by its new parent, everything else stays where it was.
    if (!object.Rect()) object.SetWorldPosition(place);

    recycler.state = RecycleState::Occupied;
    recycler.Reset();
    for (IPoolEvent& listener : subjects.GetSubject<IPoolEvent>())
        listener.OnGetItem(itemName);
    return object;
}

Task<SceneObject*> PoolManager::GetItemAsync(std::string itemName, SceneObject* parent) {
    const Handle<SceneObject> place(parent);
    co_await CheckTemplateAsync(itemName);
    // A null parent means the scene root, so an empty handle is a loss only when a parent was
    // given.
    if (parent && !place) throw TaskCancelled();
    co_return &GetItem(itemName, parent);
}

// Finds the recycler to give back, or null when nothing is left to do. A copy in the Abandoned
// state still passes, because AbandonImmediate may finish what Abandon began; Abandon tests for
// that state itself.
Recycler* PoolManager::Take(SceneObject& object) const {
    Recycler* recycler = object.Get<Recycler>();
    if (!recycler) Debugger::Assert(false, object.Name() + " is not 'QJRecycler' item");
    // Late callers find it destroyed, or idle already.
    if (!recycler || !object.Exists() || (recycler->IsPrepared() && object.Parent() == idle)) return nullptr;
    return recycler;
}

void PoolManager::GiveBack(Recycler& recycler) {
    SceneObject& object = recycler.Object();
    // What another pool's copy was hung under comes home by its own way.
    for (Recycler* guest : object.AllBelow<Recycler>()) {
        // The guest is only moved. It stays Occupied, and whoever took it still has to give it
        // back.
        if (guest != &recycler && guest->state == RecycleState::Occupied) guest->Object().SetParent(*idle);
    }
    recycler.Release();
    object.EndUse();
    // Forget finds the pool by this name as well, so it is filled in for good and not just for the
    // listeners.
    if (recycler.itemName.empty()) recycler.itemName = object.Name();
    for (IPoolEvent& listener : subjects.GetSubject<IPoolEvent>())
        listener.OnAbandon(recycler.itemName);
}

void PoolManager::Store(SceneObject& object) {
    const Vec3 place = object.WorldPosition();
    object.SetParent(*idle);
    if (!object.Rect()) object.SetWorldPosition(place);
}

void PoolManager::Abandon(SceneObject& object) {
    Recycler* recycler = Take(object);
    if (!recycler || recycler->state == RecycleState::Abandoned) return;
    // The state changes before GiveBack, so a listener that abandons the same object again gets no
    // second round.
    recycler->state = RecycleState::Abandoned;
    recycler->abandonedInFrame = FrameLoop::Current().FrameCount();
    recycler->home = this;
    prepareQueue.push_back(recycler);
    GiveBack(*recycler);
    // The move under idle can otherwise wait for the pass, but here the copy would be destroyed
    // with its parent first.
    if (IsLeaving(object)) Store(object);
}

void PoolManager::AbandonImmediate(SceneObject& object) {
    Recycler* recycler = Take(object);
    if (!recycler) return;
    // One that waits for the next pass must not be taken from its next user by it.
    std::erase(prepareQueue, recycler);
    // A copy that Abandon has already handled was released and announced then; for it only the
    // waiting is cut short.
    if (std::exchange(recycler->state, RecycleState::Abandoned) != RecycleState::Abandoned)
        GiveBack(*recycler);
    Store(object);
    recycler->state = RecycleState::Prepared;
}

void PoolManager::Recycle() {
    // The queue is emptied before the loop, so that entries put back below wait for the next pass
    // and do not lengthen this one.
    for (Recycler* recycler : std::exchange(prepareQueue, {})) {
        if (!recycler) {
            Debugger::Warning("There is a null in prepareQueue ! Please check the life cycle of Pool !");
            continue;
        }
        if (!recycler->Exists() || recycler->state != RecycleState::Abandoned) continue;
        // What was given back in this frame rests for another, but not under a parent that may go meanwhile.
        if (recycler->abandonedInFrame == FrameLoop::Current().FrameCount()) {
            prepareQueue.push_back(recycler);
        } else {
            recycler->state = RecycleState::Prepared;
        }
        Store(recycler->Object());
    }
}

void Recycler::WhenDestroyed() {
    if (home) home->Forget(*this);
}

void PoolManager::Forget(Recycler& recycler) {
    const auto pool = pools.find(ToLower(recycler.itemName));
    if (pool != pools.end()) std::erase(pool->second.pooledObjects, &recycler);
    // The entry is blanked and not erased, so that Recycle can warn about a copy that was
    // destroyed while it waited.
    std::ranges::replace(prepareQueue, &recycler, nullptr);
}

void PoolManager::WarmUpItem(const std::string& itemName, int count) {
    PoolInfo& pool = Require(itemName);
    // Copies in use count too: with three in the pool, a count of 5 makes two more and a count of
    // 3 none, however many are idle.
    while (static_cast<int>(pool.pooledObjects.size()) < count)
        Make(pool, itemName, InstantiateReason::WarmUp);
}

Task<> PoolManager::WarmUpItemAsync(std::string itemName, int count) {
    co_await CheckTemplateAsync(itemName);
    WarmUpItem(itemName, count);
}

Task<> PoolManager::WarmUpItemAsyncIndividually(std::string itemName) {
    co_await CheckTemplateAsync(itemName);
    Make(Require(itemName), itemName, InstantiateReason::WarmUp);
}

Task<> PoolManager::WarmUpByRecordAsync(std::vector<PoolSetting::WarmUpInfo> infos, Progress progress) {
    const auto report = [&progress](int completed, int total) {
        if (progress) progress(completed, total);
    };
    // A negative count adds 0, just as the loop below makes nothing for it. Counts of 3, -1 and 2
    // give a total of 5, and the reports run from 0 to 5.
    const int total = std::accumulate(infos.begin(), infos.end(), 0, [](int sum, const auto& info) {
        return sum + std::max(info.count, 0);
    });
    int completed = 0;
    foundation::Stopwatch watch;
    report(completed, total);
    for (const PoolSetting::WarmUpInfo& info : infos) {
        for (int i = 0; i < info.count; ++i) {
            co_await WarmUpItemAsyncIndividually(info.itemName);
            report(++completed, total);
            // The time is looked at after a copy is made, so even a slow one is finished, and
            // quick ones share a frame until the limit is reached.
            if (watch.ElapsedMilliseconds() < warmUpMilliseconds) continue;
            co_await NextFrame();
            watch.Restart();
        }
    }
}

std::vector<SceneObject*> PoolManager::GetUsingItems(std::string_view itemName) const {
    const std::string key = ToLower(itemName);
    std::vector<SceneObject*> found;
    for (const auto& [name, pool] : pools) {
        if (!key.empty() && name != key) continue;
        for (const Recycler* recycler : pool.pooledObjects) {
            // Copies that were given back but still wait for the pass are listed as well.
            if (!recycler->IsPrepared()) found.push_back(&recycler->Object());
        }
    }
    return found;
}

int PoolManager::GetPreparedItemCount(std::string_view itemName) const {
    const auto found = pools.find(ToLower(itemName));
    // Unlike GetItem, this does not register a template on demand, so an item nobody has used or
    // registered fails.
    if (found == pools.end()) Fail("");
    return static_cast<int>(std::ranges::count_if(found->second.pooledObjects, &Recycler::IsPrepared));
}

bool PoolManager::IsOccupied(const SceneObject& object) const {
    const Recycler* recycler = object.Get<Recycler>();
    if (!recycler) Fail(object.Name() + " is not 'QJRecycler' item");
    return recycler->State() == RecycleState::Occupied;
}

void PoolManager::ClearPooledObjects(PoolInfo& pool) {
    // The list is taken out first, because the end of a copy leads to Forget, which erases from
    // pooledObjects and would upset the loop.
    for (Recycler* recycler : std::exchange(pool.pooledObjects, {}))
        recycler->Object().Destroy();
}

void PoolManager::ClearPool() {
    for (auto& [name, pool] : pools)
        ClearPooledObjects(pool);
    for (IPoolEvent& listener : subjects.GetSubject<IPoolEvent>())
        listener.OnClearPool();
}

void PoolManager::Clear() {
    // The copies are found through the pools, so the names can go only after them.
    ClearPool();
    pools.clear();
    GetScene().Assets().sprites.UnloadUnused();
}

}  // namespace resources
