/*
 * Exercises the math helpers with values that can be worked out by hand: lines and spheres, throws
 * and elbows, angles, vectors, colours, averages and springs. The cases concentrate on the edges,
 * such as rays without an end, angles that wrap round, vectors of length zero and rotations that
 * have two equal quaternions. Results of rounding arithmetic go through ExpectNear or another
 * tolerance, while exact comparison is kept for values that must come out unchanged. Tests that
 * read logged errors use the EngineTest fixture, the rest are plain tests.
 */
#include "spare/math/Geometry.h"

#include <glm/geometric.hpp>

#include "engine/EngineTest.h"
#include "spare/math/Angle.h"
#include "spare/math/Angles.h"
#include "spare/math/Averages.h"
#include "spare/math/Axes.h"
#include "spare/math/HSVColor.h"
#include "spare/math/Polar2.h"
#include "spare/math/Ranges.h"
#include "spare/math/SpringKinds.h"
#include "spare/math/VectorExtensions.h"
#include "spare/math/Wave.h"

namespace quib {
namespace {

// The message prints two components so that the same template compiles for vec2 and vec3.
template <class Vector>
void ExpectNear(const Vector& one, const Vector& other) {
    EXPECT_LT(glm::distance(one, other), 1e-4f)
        << one[0] << " " << one[1] << ", not " << other[0] << " " << other[1];
}

TEST(LineTest, MayHaveNoEnd) {
    const Line ray = Line::Ray({0, 0, 0}, {0.6f, 0.8f, 0});
    // The point lies 10 * 0.6 = 6 along the ray, and 6 * (0.6, 0.8) is (3.6, 4.8). The point on
    // the other side would lie at -6 and is held at the start.
    ExpectNear(ray.ClosestPointTo({10, 0, 0}), {3.6f, 4.8f, 0});
    ExpectNear(ray.ClosestPointTo({-10, 0, 0}), {0, 0, 0});
    EXPECT_THROW(ray.End(), std::logic_error);
    // A negative length makes the line run from 0 down to -2, so 1 is clamped to 0 and -5 to -2.
    const Line backwards{{0, 0, 0}, {1, 0, 0}, -2};
    EXPECT_EQ(backwards.PointAt(1).x, 0);
    EXPECT_EQ(backwards.PointAt(-5).x, -2);
}

TEST(LineTest, KnowsWhetherItIsARayAndWhetherItIsThere) {
    Line ray = Line::Ray({1, 0, 0}, {0, 1, 0});
    EXPECT_EQ(RaySign(ray), 1);
    EXPECT_EQ(ToString(ray), "[Line from (1.00, 0.00, 0.00) in (0.00, 1.00, 0.00) for inf]");
    EXPECT_TRUE(ray == Line::Ray({1 + 1e-6f, 0, 0}, {0, 1, 0}));
    // The ray now has a length of minus infinity, so it points the other way from the same start
    // and must no longer equal the original.
    ray.length = -ray.length;
    EXPECT_EQ(RaySign(ray), -1);
    EXPECT_FALSE(ray == Line::Ray({1, 0, 0}, {0, 1, 0}));
    const Line whole = Line::FromPoints({0, 0, 0}, {1, 0, 0});
    EXPECT_TRUE(IsValid(whole) && whole == whole);
    EXPECT_THROW(RaySign(whole), std::logic_error);
    // An invalid line is unequal even to itself, in the manner of NaN, so test for it with IsValid
    // and not by comparison.
    EXPECT_FALSE(IsValid(invalidLine) || invalidLine == invalidLine);
}

TEST(LineTest, TwoAreConnectedWhereTheyAreNearest) {
    const Line along = Line::FromPoints({0, 0, 0}, {1, 0, 0});
    const Line above = Line::FromPoints({5, -1, 2}, {5, 1, 2});
    // A line from FromPoints goes on past its points, so the nearest place may be x = 5 although
    // the second point is at x = 1.
    const Line between = Line::ShortestConnection(along, above);
    ExpectNear(between.point, {5, 0, 0});
    ExpectNear(between.End(), {5, 0, 2});
    // The same points as a segment stop at x = 1, and the connection has to start there.
    const Line fromEnd = Line::ShortestConnection(Line::Segment({0, 0, 0}, {1, 0, 0}), above);
    ExpectNear(fromEnd.point, {1, 0, 0});
    ExpectNear(fromEnd.End(), {5, 0, 2});
    // Here both sides are limited: the first segment ends at x = 1 and the second begins at y = 3,
    // so the connection joins two end points.
    const Line fromCorners =
        Line::ShortestConnection(Line::Segment({0, 0, 0}, {1, 0, 0}), Line::Segment({5, 3, 0}, {5, 9, 0}));
    ExpectNear(fromCorners.point, {1, 0, 0});
    ExpectNear(fromCorners.End(), {5, 3, 0});
}

TEST(GeometryTest, ASphereCutsALine) {
    const Sphere ball{{0, 0, 0}, 1};
    const auto cut = ball.Intersect(Line::FromPoints({5, 0, 0}, {6, 0, 0}));
    ASSERT_TRUE(cut);
    // Both defining points are outside the ball, but the endless line crosses it from x = -1 to x
    // = 1, a chord of 2.
    EXPECT_EQ(cut->length, 2);
    // A ray that starts inside leaves through one side; the next one starts outside and points
    // away, so it misses.
    ExpectNear(ball.Intersect(Line::Ray({0, 0, 0}, {1, 0, 0}))->End(), {1, 0, 0});
    EXPECT_FALSE(ball.Intersect(Line::Ray({5, 0, 0}, {1, 0, 0})));
    EXPECT_FALSE(ball.Intersect(Line::FromPoints({0, 2, 0}, {1, 2, 0})));
    EXPECT_EQ(ball.ToString(), "[Sphere at (0.00, 0.00, 0.00) radius 1]");
    EXPECT_TRUE(ball == (Sphere{{0, 1e-6f, 0}, 1}));
    EXPECT_FALSE(ball == (Sphere{{0, 0, 0}, 2}));
}

TEST(GeometryTest, AVectorInSpaceSurvivesItsPolarForm) {
    // The zero vector and the one straight up are included because neither has a heading of its
    // own.
    for (glm::vec3 vector : {glm::vec3(1, 2, 3), glm::vec3(0, 4, 0), glm::vec3(-1, 0, -2), glm::vec3(0)})
        ExpectNear(Polar3(vector).ToVector3(), vector);
    const Polar3 right(glm::vec3(2, 0, 0));
    EXPECT_EQ(right.ToString(), "(2.0, 0.0 90.0 0.0°)");
    // A quaternion and its negative describe the same rotation, so the comparison must not go by
    // components.
    EXPECT_TRUE(right == Polar3(2, -right.rotation)) << "that is the same turn";
    EXPECT_FALSE(right == Polar3(glm::vec3(0, 0, 2)));
}

TEST(GeometryTest, TheSmallestRectangleMayBeTurned) {
    glm::vec2 axis(0);
    // The point in the middle must not affect the result. The corners are looked up in any order,
    // because the test does not depend on where the rectangle starts.
    const auto square = EnclosingRectangle::EnclosePoints({{0, 0}, {2, 0}, {1, 1}, {2, 2}, {0, 2}}, axis);
    ASSERT_TRUE(square);
    for (glm::vec2 corner : {glm::vec2(0, 0), glm::vec2(2, 0), glm::vec2(2, 2), glm::vec2(0, 2)})
        EXPECT_TRUE(
            std::ranges::any_of(*square, [&](auto one) { return glm::distance(one, corner) < 1e-5f; }));
    // The sides are 2√2 and √2 long, giving an area of 4, whereas an upright box around these
    // points would be 3 by 3.
    const auto turned = EnclosingRectangle::EnclosePoints({{0, 0}, {2, 2}, {1, 3}, {-1, 1}}, axis);
    EXPECT_NEAR(glm::distance((*turned)[0], (*turned)[1]) * glm::distance((*turned)[1], (*turned)[2]), 4,
                1e-4f);
    EXPECT_FALSE(EnclosingRectangle::EnclosePoints({{0, 0}}, axis));
}

TEST(GeometryTest, ThrowsHitTheirTarget) {
    for (glm::vec2 target : {glm::vec2(3, 0), glm::vec2(2, 1)}) {
        const auto angle = Trajectory::CalculateShotAngle(target, 8);
        ASSERT_TRUE(angle);
        // The time follows from the horizontal speed alone. Put into the vertical motion, it must
        // give the target's height, which checks the angle without repeating its formula.
        const float time = target.x / (8 * std::cos(*angle));
        EXPECT_NEAR(8 * std::sin(*angle) * time - Trajectory::earth / 2 * time * time, target.y, 1e-4f);
        EXPECT_NEAR(*Trajectory::CalculateShotVelocity(target, *angle), 8, 1e-3f);
    }
    // The range on level ground is at most 64 / earth, far short of 100, so there is no angle to
    // return.
    EXPECT_FALSE(Trajectory::CalculateShotAngle({100, 0}, 8));
}

TEST(GeometryTest, AnElbowBendsWhereItShall) {
    const auto elbow = TwoLinkIK::Solve({0, 0, 0}, {6, 0, 0}, {1, 1, 0}, 5, 5);
    ASSERT_TRUE(elbow);
    // Half the distance is 3 and a link is 5, so the elbow rises by √(25 - 9) = 4, towards the
    // side of the hint.
    ExpectNear(*elbow, {3, 4, 0});
    // Two links of 5 cannot span 11, and in the next case the hint lies on the line itself and
    // gives no side to bend to.
    EXPECT_FALSE(TwoLinkIK::Solve({0, 0, 0}, {11, 0, 0}, {0, 1, 0}, 5, 5));
    EXPECT_FALSE(TwoLinkIK::Solve({0, 0, 0}, {6, 0, 0}, {1, 0, 0}, 5, 5));
}

TEST(GeometryTest, ThingsStandInRows) {
    ExpectNear(Arrangement::Circle({0, 0, 0}, 2, 4)[1], {0, 2, 0});
    // Four things over a length of 4 stand 1 apart from the start, so the last is at 3 and the end
    // point stays free.
    ExpectNear(Arrangement::Line({0, 0, 0}, {4, 0, 0}, 4)[3], {3, 0, 0});
    ExpectNear(Arrangement::Curve({0, 0, 0}, {4, 0, 0}, 1, 4)[2], {2, -1, 0});
    EXPECT_TRUE(Arrangement::Circle({0, 0, 0}, 2, 0).empty());
    // The circle touches the edge at x = 2. In the next case the nearest corner is √2 away, more
    // than the radius.
    EXPECT_TRUE(IntersectsCircle({{0, 0}, {2, 2}}, {3, 1}, 1));
    EXPECT_FALSE(IntersectsCircle({{0, 0}, {2, 2}}, {3, 3}, 1));
}

TEST(AnglesTest, GoTheShorterWay) {
    constexpr float pi = 3.1415927f;
    EXPECT_EQ(DeltaAngleRad(0, pi), pi);
    // Half a turn is reported as +pi in either direction, so -pi is not among the results here.
    EXPECT_EQ(DeltaAngleRad(0, -pi), pi);
    EXPECT_EQ(MoveTowardsAngleRad(0, 0.05f, 0.1f), 0.05f);
    // From 0 to 6 the short way is backwards, about -0.28, so the step of 0.1 is taken in that
    // direction.
    EXPECT_NEAR(MoveTowardsAngleRad(0, 6, 0.1f), -0.1f, 1e-5f);
    // The vectors' lengths do not weigh in: 3 up and 1 left still give the exact diagonal.
    ExpectNear(AverageDirection({0, 3}, {-1, 0}), {-0.70711f, 0.70711f});
    ExpectNear(ClampAngle({0, 1}, {0, 45}), {0.70711f, 0.70711f});
    // With the last argument set, the opposite of the range is allowed as well, and 180 degrees is
    // the opposite of 0.
    ExpectNear(ClampAngle({-1, 0}, {-30, 30}, true), {-1, 0});

    const auto degrees = [](float value) { return Angle::FromDegrees(value); };
    const Angle west = degrees(-30);
    EXPECT_EQ(degrees(90) + west, degrees(60));
    EXPECT_EQ(west.CompareTo(0.0f), -1) << "it isn't changed by the sum";
    EXPECT_EQ(west.Degrees(), 330);
    EXPECT_EQ(west.ToString(), "[Angle: 330 in Degrees]") << "it stays like that";
    // Reading degrees does not bring every value into 0 to 360: -30 reads as 330, but -400 still
    // reads as -40.
    EXPECT_EQ(degrees(-400).Degrees(), -40);
    EXPECT_NEAR(degrees(180).Radians(), pi, 1e-5f);
    // Difference is signed and goes from the object to the argument across 0, while Distance below
    // drops the sign.
    EXPECT_EQ(degrees(350).Difference(degrees(10)), 20);
    EXPECT_EQ(degrees(10).Difference(degrees(350)), -20);
    EXPECT_EQ(degrees(10).Distance(degrees(350)), degrees(20));
    EXPECT_EQ(Angle::Center(degrees(350), degrees(10)), degrees(0));
    // Order follows the shorter way round, so 200 is below 10, being 170 behind it. An angle
    // exactly 180 ahead, such as 190, still counts as greater. This makes the order unfit for
    // sorting angles from all round the circle.
    for (float smaller : {0.0f, 5.0f, 200.0f})
        EXPECT_GT(degrees(10), degrees(smaller));
    for (float greater : {20.0f, 190.0f})
        EXPECT_LT(degrees(10), degrees(greater));
    EXPECT_TRUE(10 < degrees(20) && 10 <= degrees(10) && !(10 < degrees(10)));
    EXPECT_TRUE(degrees(90).Opposite(Angle::FromDegrees(-90)));
    // Two whole turns must equal 0 even after the change of unit. Setting degrees afterwards still
    // has to read correctly as radians.
    Angle turn = degrees(720);
    turn.SetUnit(Angle::AngleUnit::Radian);
    EXPECT_EQ(turn, 0.0f);
    turn.SetDegrees(180);
    EXPECT_NEAR(turn.Radians(), pi, 1e-5f);
    EXPECT_THROW(turn.SetUnit(Angle::AngleUnit::Undefined), std::logic_error);
}

class VectorExtensionsTest : public EngineTest {};

TEST_F(VectorExtensionsTest, AxesCanBeChosen) {
    glm::vec2 flat(3, 4);
    EXPECT_EQ(GetAxis(flat, VectorAxis::Y), 4);
    EXPECT_THROW(GetAxis(flat, VectorAxis::Z), std::invalid_argument);
    EXPECT_EQ(SetX(SetY(SetZ(glm::vec3(0), 3), 2), 1), glm::vec3(1, 2, 3));
    // A single number can be set on one axis at a time, so a mask of several is refused. EachAxis
    // below does take masks, and it passes over a Z that the vector lacks.
    EXPECT_THROW(SetAxis(flat, VectorAxis::AllVector2, 1), std::invalid_argument);
    const auto add = [](float number, VectorAxis) { return number + 1; };
    EXPECT_EQ(EachAxis(flat, VectorAxis::AllVector3, add), glm::vec2(4, 5));
    // The signs of x and z are random, so their absolute values are compared. Y is not in the mask
    // and must keep its sign.
    const glm::vec3 signs = RandomizeSigns(glm::vec3(1, 2, 3), VectorAxis::X | VectorAxis::Z);
    EXPECT_EQ(glm::abs(signs), glm::vec3(1, 2, 3));
    EXPECT_EQ(signs.y, 2);
}

TEST_F(VectorExtensionsTest, TextsBecomeVectors) {
    const glm::vec3 vector(0.1f, -2, 1e-20f);
    // The comparison is exact, so the text must carry enough digits for 0.1 and must not round
    // 1e-20 to zero.
    EXPECT_EQ(ParseVector3(ToRoundtripString(vector)), vector);
    // The empty piece between two slashes is skipped and does not count as a number.
    EXPECT_EQ(ParseVector3("1//2/3"), glm::vec3(1, 2, 3));
    // Empty text gives NaN without an error, unlike the malformed texts below.
    EXPECT_TRUE(IsNaN(ParseVector3("")));
    EXPECT_EQ(TakeErrors(), "");
    EXPECT_TRUE(IsNaN(ParseVector3("1/2")));
    EXPECT_TRUE(IsNaN(ParseVector3("1/x")));
    EXPECT_TRUE(IsNaN(ParseVector3("1/x/3")));
    EXPECT_EQ(TakeErrors(),
              "Could not parse vector from clipboard (1, '1/2').\n"
              "Could not parse vector from clipboard (1, '1/x').\n"
              "Could not parse vector from clipboard (2, '1/x/3').\n");
}

TEST_F(VectorExtensionsTest, TheOutlineOfAGridIsAWay) {
    // A 3 by 3 grid has 8 cells on its rim, so index 8 is back at the first one.
    const glm::ivec2 way[] = {{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}, {1, 2}, {0, 2}, {0, 1}, {0, 0}};
    for (int i = 0; i < 9; ++i)
        EXPECT_EQ(RectOutlineIndexToXY(3, 3, i), way[i]);
}

TEST_F(VectorExtensionsTest, TurnsGoTheShortWayOrTheLong) {
    const glm::quat none(1, 0, 0, 0);
    const glm::quat quarter = glm::angleAxis(1.5707964f, glm::vec3(0, 0, 1));
    ExpectNear(Slerp(none, quarter, 0.5f, true) * glm::vec3(1, 0, 0), {0.70711f, 0.70711f, 0});
    // The long way is 270 degrees in the other direction. Half of it is -135 degrees, which takes
    // x to (-0.707, -0.707).
    ExpectNear(Slerp(none, quarter, 0.5f, false) * glm::vec3(1, 0, 0), {-0.70711f, -0.70711f, 0});
    // Equal rotations leave no axis for a long way round, so the result has to stay where it is.
    ExpectNear(Slerp(none, none, 0.5f, false) * glm::vec3(1, 0, 0), {1, 0, 0});
    // Start and end are the same here, so reaching the quarter turn at the middle shows that the
    // path leads through the third rotation.
    ExpectNear(SlerpThrough(none, none, quarter, 0.5f) * glm::vec3(1, 0, 0), {0, 1, 0});
    for (int i = 0; i < 100; ++i) {
        const float noise = LayeredPerlinNoise(float(i) * 0.37f, 0.2f, 3, 0.5f);
        EXPECT_GE(noise, 0);
        EXPECT_LE(noise, 1);
    }
}

TEST_F(VectorExtensionsTest, PointsFallOntoPlanesAndLines) {
    // The normal has length 10 and need not be normalized by the caller. A zero normal in the next
    // case leaves the point as it is.
    ExpectNear(ProjectOnPlane({1, 5, 2}, {0, 10, 0}, {7, 1, 7}), {1, 1, 2});
    ExpectNear(ProjectOnPlane({1, 5, 2}, {0, 0, 0}, {7, 1, 7}), {1, 5, 2});
    // The result is not held to the line's length: the point is 5 along a line that is 2 long.
    EXPECT_FLOAT_EQ(DistanceAlongLine({1, 0}, {1, 2}, {9, 5}), 5);
    EXPECT_EQ(DistanceAlongLine({1, 0}, {1, 0}, {9, 5}), 0) << "a line without a length";
    // Starting from 9 makes it visible if a call leaves its outputs unwritten.
    glm::vec2 direction(9);
    float magnitude = 9;
    DirectionAndMagnitude(glm::vec2(0, -3), direction, magnitude);
    EXPECT_EQ(direction * magnitude, glm::vec2(0, -3));
    ExpectNear(ToPolar({0, -3}), {3, -1.5707964f});
    ExpectNear(ToCartesian({3, -1.5707964f}), {0, -3});
    // A zero vector must give a zero direction, where plain division by the length would give NaN.
    DirectionAndMagnitude(glm::vec2(0), direction, magnitude);
    EXPECT_EQ(direction, glm::vec2(0));
    for (int i = 0; i < 20; ++i) {
        const glm::vec3 inside = RandomizePositive(glm::vec3(1, -2, 0));
        // Each component lies between 0 and the one given, on the same side of 0, so y falls
        // between -2 and 0.
        EXPECT_EQ(glm::clamp(inside, {0, -2, 0}, {1, 0, 0}), inside);
    }
}

TEST_F(VectorExtensionsTest, ColoursMixAroundTheRainbow) {
    // Black and grey are among the colours because they have no hue, yet must survive the round
    // trip.
    for (const char* hex : {"#ffc65c", "#000000", "#808080", "#1020f0"})
        EXPECT_EQ(HSVColor(*Color::FromHex(hex)).ToColor().Hex(), hex);
    // From 0.9 to 0.1 the short way crosses 1, so the middle is 1 and not 0.5. The average may
    // come out at either end of the circle, hence the min below.
    EXPECT_NEAR(HSVColor::Lerp({0.9f, 1, 1}, {0.1f, 1, 1}, 0.5f).hue, 1, 1e-5f);
    const float red = HSVColor::Average({{0.9f, 1, 1}, {0.1f, 1, 1}}).hue;
    EXPECT_NEAR(std::min(red, 1 - red), 0, 1e-5f);
    // The weights are 3 and 1, so saturation is 3 / 4 and value 1 / 4.
    const HSVColor mostlyDark = HSVColor::WeightedAverage({{{0.5f, 1, 0}, 3}, {{0.5f, 0, 1}, 1}});
    EXPECT_FLOAT_EQ(mostlyDark.saturation, 0.75f);
    EXPECT_FLOAT_EQ(mostlyDark.value, 0.25f);
    HSVColor::Average({});
    EXPECT_EQ(TakeErrors(), "No colors given\n");
}

TEST_F(VectorExtensionsTest, NumbersOverTime) {
    RollingAverage last(3);
    CumulativeAverage all;
    for (int i = 1; i <= 4; ++i)
        last.Ingest(float(i)), all.Ingest(float(2 * i));
    // The window holds 2, 3 and 4, while the other average covers 2, 4, 6 and 8. Shrinking the
    // window to 1 keeps the newest value.
    EXPECT_EQ(last.CurrentValue(), 3);
    EXPECT_EQ(all.CurrentValue(), 5);
    last.SetWindowSize(1);
    EXPECT_EQ(last.CurrentValue(), 4);

    Wave wave;
    EXPECT_NEAR(wave.ValueAt(0.5f), 1, 1e-5f);
    // Both calls fall in the same frame, so the second must not advance the wave again.
    EXPECT_EQ(wave.Next(0.5f), wave.Next(0.5f)) << "once a frame";
    EXPECT_EQ(wave.AmplitudeRange().min, -1);

    Range range{0, 10, 1};
    EXPECT_EQ(ClampSteps(range, 13), 10);
    // Position is not clamped, unlike ClampSteps: 15 in a range of 10 gives 1.5.
    EXPECT_EQ(Position(range, 15), 1.5f);
}

TEST(SpringKindsTest, ArriveAtTheirTarget) {
    SpringSemiImplicitFloat lively;
    lively.target = 1;
    EXPECT_FLOAT_EQ(lively.Step(0.1f), 0.25f);
    SetFrequency(lively, 2);
    SetHalfLife(lively, 0.5f);
    lively.Reset();
    EXPECT_EQ(lively.target, lively.position);
    EXPECT_EQ(lively.velocity, 0);
    // Both values are read after both were set, so setting the half-life must leave the frequency
    // alone, and Reset must leave both.
    EXPECT_FLOAT_EQ(Frequency(lively), 2);
    EXPECT_FLOAT_EQ(HalfLife(lively), 0.5f);

    SpringImplicitQuaternion turning;
    // The negated quaternion is the same rotation, so the spring must not travel the long way to
    // it.
    turning.target = -turning.position;
    turning.Step(0.1f);
    EXPECT_EQ(turning.position, glm::quat(1, 0, 0, 0)) << "that is the same turn";
    turning.target = glm::angleAxis(2.0f, glm::vec3(0, 1, 0));
    // This amounts to 4 seconds, and the absolute dot product accepts either sign of the
    // quaternion.
    for (int i = 0; i < 200; ++i)
        turning.Step(0.02f);
    EXPECT_NEAR(std::abs(glm::dot(turning.position, turning.target)), 1, 1e-4f);
}

TEST(PolarTest, TurnsAVector) {
    Polar2 polar(glm::vec2(0, -2));
    // The vector starts at -90 degrees, and a quarter turn brings it to 0, along x.
    polar.angle += 3.1415927f / 2;
    EXPECT_LT(glm::distance(glm::vec2(polar), {2, 0}), 1e-6f);

    constexpr float degree = 3.1415927f / 180;
    // The angles are 20 degrees apart across 180, so the middle is 180. A plain average of the two
    // would be 0.
    const Polar2 middle = Polar2::Lerp({1, 170 * degree}, {3, -170 * degree}, 0.5f);
    EXPECT_EQ(middle.ToString(), "(2.0, 180.0°)") << "not round by 0";
    // A factor below 0 is clamped and returns the start.
    EXPECT_TRUE(Polar2::Lerp(middle, {9, 1}, -1) == middle);
    const glm::vec2 down = Polar2::Lerp(Polar2(glm::vec2(-1, 0)), Polar2(glm::vec2(1, 0)), 0.5f);
    EXPECT_LT(glm::distance(down, {0, -1}), 1e-6f) << "between opposites it always turns counter-clockwise";
}

}  // namespace
}  // namespace quib
