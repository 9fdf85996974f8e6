/*
 * Checks tweens, node jumps and curves at known moments. The tests that move something open a Run
 * and step it in frames of 1/16 s, a fraction that adds up exactly in binary, so values can be
 * compared without drift. The curve test needs no Run, as it samples a finished curve.
 */
namespace Quarnby.Tests;

public class TweenTests
{
    [Theory]
    [InlineData("after", new[] { 0, 0.25f, 0.75f, 1, 1, 1 })]
    [InlineData("loop", new[] { 0.5f, 0, 0.5f, 0, 0.5f, 0 })]
    [InlineData("forever", new[] { 0.5f, 1, 0.5f, 0, 0.5f, 1 })]
    [InlineData("two swings", new[] { 0.5f, 1, 0.5f, 0, 0, 0 })]
    public void A_tween_waits_and_repeats_as_it_is_told(string how, float[] expected)
    {
        using var run = new Run();
        var value = -1f;
        var tween = Tween.Start(run.Scene.Add("owner"), "value", 0, 1, 0.25f, v => value = v).With(Ease.Linear);
        _ = how switch
        {
            "after" => tween.After(0.1875f),
            "loop" => tween.Loop(),
            "forever" => tween.Forever(),
            _ => tween.Swings(2),
        };
        foreach (var next in expected)
        {
            // Two frames make 0.125 s, half the tween. With a delay of 0.1875 s the second check
            // comes 0.0625 s into the motion, hence 0.25. A loop stands at 0 again, not at 1, when
            // its 0.25 s are up.
            Run.Frames(2, 0.0625);
            Assert.Equal(next, value, 0.001f);
        }
        Assert.Equal(how is "after" or "two swings", tween.IsDone);
    }

    [Fact]
    public void A_node_jumps_in_an_arc_unless_it_is_caught_or_destroyed()
    {
        using var run = new Run();
        var (free, caught, gone) = (run.Scene.Add("free"), run.Scene.Add("caught"), run.Scene.Add("gone"));
        var landed = new List<Node>();
        foreach (var node in (Node[])[free, caught, gone])
            node.JumpTo(new(4, 0, 0), 1.5f, 0.5f).Then(() => landed.Add(node));
        Run.Frames(4, 0.0625);
        // After 0.25 of 0.5 s the nodes are at the top of the arc. Stopping has to leave this one
        // there and must not run its Then.
        Tween.StopAll(caught);
        gone.Destroy();
        Run.Frames(8, 0.0625);
        Assert.Equal((new Vector3(4, 0, 0), new Vector3(2, 1.5f, 0)), (free.Position, caught.Position));
        Assert.Equal([free], landed);
    }

    [Fact]
    public void A_curve_meets_its_points_at_an_even_pace()
    {
        Vector3[] points = [default, new(10, 0, 0), new(30, 0, 40), new(100, 0, 40)];
        var curve = Curve.Through(points);
        var way = Enumerable.Range(0, 201).Select(i => curve.PointAt(i / 200f)).ToArray();
        Assert.Equal((points[0], points[^1]), (way[0], way[^1]));
        // The points are about 125 apart in all, so 200 steps of some 0.62 pass within about 0.31
        // of each.
        Assert.All(points, p => Assert.InRange(way.Min(w => Vector3.Distance(w, p)), 0, 0.4f));
        Assert.All(way.Zip(way.Skip(1), Vector3.Distance), step => Assert.InRange(step * 200 / curve.Length, 0.93f, 1.07f));
    }
}
