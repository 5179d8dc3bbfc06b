/*
 * Keeps the enabled renderers, sorting groups and cameras, and fills a DrawList for one camera at
 * a time. Draw first has FindGroups rebuild the table of groups, on which GroupAround and
 * DrawGroup rely. Renderers outside of groups then go straight to the list, while the others are
 * collected as members of their nearest group. At last each outermost group is drawn, and inner
 * groups follow by recursion.
 */
#include "engine/drawing/Stage.h"

#include <algorithm>
#include <tuple>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/frame/Raise.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace engine {

/// Disabled ones stay listed, and so keep their order, until the list is full.
template <class T>
void Stage::AddTo(Listed<T>& list, T& added) {
    if (added.isOnStage) return;
    // Pruning comes before the new entry is added, and can't remove it.
    if (list.all.size() >= list.pruneAt) Prune(list);
    added.isOnStage = true;
    list.all.push_back(&added);
}

template <class T>
void Stage::Prune(Listed<T>& list) {
    std::erase_if(list.all, [](const Ref<T>& one) {
        if (one && one->IsActiveAndEnabled()) return false;
        // Without this reset, AddTo would take a disabled one for listed when it is enabled again,
        // and it would stay invisible.
        if (one) one->isOnStage = false;
        return true;
    });
    // Doubling keeps pruning rare: with 100 left, the next one comes at 200 entries.
    list.pruneAt = std::max<size_t>(64, 2 * list.all.size());
}

void Stage::Add(Renderer& renderer) {
    AddTo(renderers, renderer);
}

void Stage::Add(SortingGroup& group) {
    AddTo(groups, group);
}

void Stage::Add(Camera& camera) {
    AddTo(cameras, camera);
}

const std::vector<Camera*>& Stage::Cameras() {
    // Drops empty references too, so the comparison below never meets null.
    Prune(cameras);
    sortedCameras.clear();
    auto drawsEarlier = [](const Camera* one, const Camera* other) {
        return std::tuple(one->isOverlay, one->depth) < std::tuple(other->isOverlay, other->depth);
    };
    for (const Ref<Camera>& camera : cameras.all) {
        // upper_bound puts a camera behind its equals, which keeps them in the order of the list.
        // False sorts before true, so an overlay of depth -1 still comes after a normal camera of
        // depth 5.
        auto place = std::upper_bound(sortedCameras.begin(), sortedCameras.end(), camera.Get(), drawsEarlier);
        sortedCameras.insert(place, camera.Get());
    }
    return sortedCameras;
}

/// An exception only costs this renderer's picture.
void Stage::DrawOne(Renderer& renderer, DrawList& list) {
    try {
        renderer.Draw(list);
    } catch (...) {
        LogCurrentException(&renderer, "Draw");
    }
}

void Stage::Draw(const Camera& camera, DrawList& list) {
    list.Start(camera.View());
    FindGroups(list);
    uint32_t number = 0;
    for (const Ref<Renderer>& one : renderers.all) {
        Renderer* renderer = one.Get();
        if (!renderer || !renderer->IsActiveAndEnabled()) continue;
        const Object& owner = renderer->Owner();
        if (!camera.ShowsLayer(owner.Layer())) continue;
        DrawOrder order{renderer->sortingLayer, renderer->sortingOrder,
                        list.DepthAt(owner.transform.WorldPosition())};
        int group = GroupAround(&owner);
        if (group >= 0) {
            // Held back until all members are known, because DrawGroup has to sort them. The
            // number records the order of the list.
            groupMembers[group].members.push_back({order, renderer, -1, number++});
            continue;
        }
        list.SetOrder(order);
        DrawOne(*renderer, list);
    }
    for (size_t i = 0; i < groupCount; ++i) {
        if (groupMembers[i].outer >= 0) continue;
        const SortingGroup& group = *groupMembers[i].group;
        // The whole group takes the group's own place; the layers and orders of its members count
        // only inside it.
        list.SetOrder(
            {group.sortingLayer, group.sortingOrder, list.DepthAt(group.Owner().transform.WorldPosition())});
        DrawGroup(int(i), list);
    }
    Raise(OnDraw, "OnDraw", &camera, &list);
}

void Stage::DrawScreen(DrawList& list) {
    const glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    // A screen of 1920 x 1080 gets its middle at (960, 540), so coordinates run from 0 to 1920 and
    // from 0 to 1080.
    list.Start({.origin = {pixels / 2.0f, 0}, .halfSize = pixels / 2.0f, .pixelsPerUnit = 1});
    Raise(OnDraw, "OnDraw", nullptr, &list);
}

void Stage::FindGroups(const DrawList& list) {
    groupsByObject.clear();
    groupCount = 0;
    for (const Ref<SortingGroup>& one : groups.all) {
        if (!one || !one->IsActiveAndEnabled()) continue;
        if (groupCount == groupMembers.size()) groupMembers.emplace_back();
        groupMembers[groupCount].group = one.Get();
        groupMembers[groupCount].members.clear();
        groupsByObject[&one->Owner()] = int(groupCount++);
    }
    // A second pass, since a group can be listed before the one around it, and GroupAround finds
    // only what is in the map.
    for (size_t i = 0; i < groupCount; ++i) {
        const SortingGroup& group = *groupMembers[i].group;
        // The search starts at the parent, or the group would find itself.
        int outer = groupMembers[i].outer =
            group.ignoresOuterGroups ? -1 : GroupAround(group.Owner().Parent());
        if (outer < 0) continue;
        float depth = list.DepthAt(group.Owner().transform.WorldPosition());
        groupMembers[outer].members.push_back(
            {{group.sortingLayer, group.sortingOrder, depth}, nullptr, int(i), uint32_t(i)});
    }
}

/// The nearest group on the object or above it, or -1.
int Stage::GroupAround(const Object* object) const {
    if (groupCount == 0) return -1;
    for (; object; object = object->Parent()) {
        auto found = groupsByObject.find(object);
        if (found != groupsByObject.end()) return found->second;
    }
    return -1;
}

/// Draws the members one above the other, within the group's place in the list.
void Stage::DrawGroup(int group, DrawList& list) {
    auto& members = groupMembers[group].members;
    // At equal layer, order and depth, inner groups come before renderers. The two are numbered
    // separately, so the number only decides among the same kind; it also makes the result
    // definite, as std::sort may swap equals.
    auto key = [](const Member& member) {
        return std::tuple(member.order.layer, member.order.order, member.order.depth,
                          member.renderer != nullptr, member.number);
    };
    std::sort(members.begin(), members.end(),
              [&](const Member& one, const Member& other) { return key(one) < key(other); });
    const Material* own = groupMembers[group].group->material.Get();
    const Material* outer = own ? list.SetDefaultMaterial(own) : nullptr;
    for (const Member& member : members) {
        list.AdvanceSequence();
        if (member.renderer)
            DrawOne(*member.renderer, list);
        else
            DrawGroup(member.group, list);
    }
    // Gives the groups outside their material back. Exceptions from renderers end in DrawOne, so
    // they don't skip this.
    if (own) list.SetDefaultMaterial(outer);
}

}  // namespace engine
