/*
 * Tests how pointer input on scene objects finds its receiver. Bells with small colliders answer
 * with a priority when asked about a click or drag, and write what they then receive into one
 * shared text. Pointers are simulated through the event system, pass through the proxy that covers
 * the screen, and the tests compare the text after each step.
 */
#include "spare/ui/SceneInputProxy.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine/physics/ShapeColliders.h"
#include "engine/ui/UiTest.h"

namespace quib {
namespace {

/// All bells log to the same text.
class Bell : public engine::Component, public SceneInputProxy::IInteractive {
public:
    bool IsEnabled() const override { return IsActiveAndEnabled(); }
    engine::Component& Component() override { return *this; }
    int OnBeforePointerClick(SceneInputProxy& proxy, const SceneInputProxy::InputData&) override {
        // A second pointer makes the bell decline clicks, while drags are accepted whatever the
        // number of pointers.
        return proxy.InputCount() == 1 ? priority : SceneInputProxy::notInterested;
    }
    int OnBeforeDrag(SceneInputProxy&, const SceneInputProxy::InputData&) override { return priority; }
    void OnPointerClick(SceneInputProxy&, const SceneInputProxy::InputData&) override { Say("click"); }
    void OnBeginDrag(SceneInputProxy&, const SceneInputProxy::InputData&) override { Say("begin"); }
    void OnDrag(SceneInputProxy&, const SceneInputProxy::InputData&) override { Say("drag"); }
    void OnEndDrag(SceneInputProxy&, const SceneInputProxy::InputData&) override { Say("end"); }

    int priority = 1;
    std::string* heard = nullptr;

private:
    void Say(const char* what) { *heard += Owner().Name() + " " + what + " "; }
    BOOST_DESCRIBE_CLASS(Bell, (engine::Component), (), (), ())
};
REGISTER_COMPONENT(Bell)

class SceneInputProxyTest : public UiTest {
protected:
    Bell& Hang(const char* name, glm::vec2 screenPlace, float depth = 0) {
        Object& object = Object::Create(name);
        const glm::vec3 place = camera.ScreenToWorld(screenPlace);
        object.transform.SetLocalPosition({place.x, place.y, depth});
        object.Add<CircleCollider>().radius = 0.1f;  // 7 pixels
        // The text is set while the bell is being added, because Say writes through this pointer
        // without checking it.
        return object.Add<Bell>([&](Bell& bell) { bell.heard = &heard; });
    }
    // Reading also empties the text, so each check sees just what happened since the last one.
    std::string Take() { return std::exchange(heard, ""); }

    Camera& camera = Make<Camera>("camera");
    SceneInputProxy& proxy = Place<SceneInputProxy>("proxy", {640, 360}, {1280, 720});
    std::string heard;
};

TEST_F(SceneInputProxyTest, TheOneUnderTheFingerComesBeforeThoseBesideIt) {
    Bell& middle = Hang("middle", {300, 300}, 5);
    // It lies 14 pixels aside, outside its own radius of 7, and can thus be found only as a
    // neighbour. Its smaller depth doesn't help it against a direct hit.
    Bell& beside = Hang("beside", {314, 300});
    Click({300, 300});
    EXPECT_EQ(Take(), "middle click ");
    // A higher priority outweighs the direct hit; place decides between equals.
    beside.priority = 2;
    Click({300, 300});
    EXPECT_EQ(Take(), "beside click ");
    beside.priority = SceneInputProxy::notInterested;
    middle.SetEnabled(false);
    Click({300, 300});
    EXPECT_EQ(Take(), "");

    Bell& anywhere = Hang("anywhere", {900, 100});
    // A global receiver takes part wherever the click lands, but at equal priority it loses to the
    // one under the finger.
    proxy.AddGlobal(anywhere);
    middle.SetEnabled(true);
    Click({300, 300});
    EXPECT_EQ(Take(), "middle click ") << "of equals";
    anywhere.priority = 2;
    Click({300, 300});
    EXPECT_EQ(Take(), "anywhere click ");
    EXPECT_THROW(proxy.FindTarget({300, 300}, PointerEvent(), SceneInputProxy::TargetFilter::Undefined),
                 std::invalid_argument);
}

TEST_F(SceneInputProxyTest, ADragCanBeTakenAndPassedOn) {
    Bell& one = Hang("one", {300, 300});
    Bell& other = Hang("other", {600, 300});
    events.MovePointer(0, {300, 300});
    events.Press(0);
    EXPECT_EQ(proxy.PendingInputCount(), 1);
    // A drag can be claimed before the pointer moves, even by a bell that wasn't pressed. Once
    // claimed, it is refused to others.
    EXPECT_TRUE(proxy.TakeDrag(other, 0));
    EXPECT_FALSE(proxy.TakeDrag(one, 0));
    events.MovePointer(0, {350, 300});
    EXPECT_EQ(Take(), "other begin other drag ");
    // Passing on requires being the current owner, so the repeated call fails. The former owner
    // gets no end event, as the next text shows.
    EXPECT_TRUE(proxy.PassDrag(other, one, 0));
    EXPECT_FALSE(proxy.PassDrag(other, one, 0));
    events.Release(0);
    EXPECT_EQ(Take(), "one begin one end ") << "and no click";
    EXPECT_EQ(proxy.InputCount(), 0);

    events.MovePointer(0, {300, 300});
    events.Press(0);
    // Switching the proxy off drops the press in progress, without waiting for a release.
    proxy.SetEnabled(false);
    EXPECT_EQ(proxy.InputCount(), 0);
    EXPECT_EQ(SceneInputProxy::Main(), nullptr);
}

}  // namespace
}  // namespace quib
