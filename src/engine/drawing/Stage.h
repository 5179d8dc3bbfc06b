#pragma once

#include <unordered_map>
#include <vector>

#include "engine/basics/Random.h"
#include "engine/drawing/DrawList.h"
#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace engine {

class Camera;
class Object;
class Renderer;
class SortingGroup;

/// Everything visible, and the cameras that see it. Works without a window: ask it for a draw list.
class Stage : public WorldPart {
public:
    // They add themselves when they are enabled.
    void Add(Renderer& renderer);
    void Add(SortingGroup& group);
    void Add(Camera& camera);

    /// The active cameras in their drawing order, overlays last.
    const std::vector<Camera*>& Cameras();

    /// Fills the list with what this camera sees.
    void Draw(const Camera& camera, DrawList& list);
    /// The same for the screen itself, above everything that cameras show. Its units are pixels.
    void DrawScreen(DrawList& list);

    /// For the UI, after the renderers. The camera is null for the screen itself.
    Multicast<const Camera*, DrawList*> OnDraw;

    /// Random numbers for effects, which must not change the game.
    Random chance;

private:
    template <class T>
    struct Listed {
        std::vector<Ref<T>> all;
        size_t pruneAt = 64;
    };

    /// A renderer or a group, and how it sorts among its neighbours.
    struct Member {
        DrawOrder order;
        Renderer* renderer;
        int group;  // if there is no renderer
        uint32_t number;
    };
    /// What lies directly in a group, while a list is filled.
    struct GroupMembers {
        const SortingGroup* group;
        int outer;  // the group it lies in, or -1
        std::vector<Member> members;
    };

    template <class T>
    static void AddTo(Listed<T>& list, T& added);
    template <class T>
    static void Prune(Listed<T>& list);

    void FindGroups(const DrawList& list);
    int GroupAround(const Object* object) const;
    void DrawGroup(int group, DrawList& list);
    static void DrawOne(Renderer& renderer, DrawList& list);

    Listed<Renderer> renderers;
    Listed<SortingGroup> groups;
    Listed<Camera> cameras;
    std::vector<Camera*> sortedCameras;

    std::vector<GroupMembers> groupMembers;
    size_t groupCount = 0;  // in use; the others are kept for their memory
    std::unordered_map<const Object*, int> groupsByObject;
};

}  // namespace engine
