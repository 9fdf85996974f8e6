/*
 * Checks on hand-made data how a catalog lists and resolves skins by class, and how an animation's
 * pace follows the walking speed.
 */
namespace Quarnby.Tests;

public sealed class SkinCatalogTests
{
    [Fact]
    public void A_class_lists_each_id_once_by_its_order_and_begins_with_the_skin_of_its_name()
    {
        using var log = new CaughtLog();
        // The second "b" and the empty id are dropped. "worker" is the default although "b" sorts
        // before it, and a class without a skin here, "sheikh", still resolves to itself.
        var catalog = new SkinCatalog { skins = [Skin("worker", 5), Skin("b", 1), Skin("c", 5), Skin("b", 9), Skin("", 0)] };
        List<SkinData> listed = [];
        catalog.GetByClass("worker", listed);
        Assert.Equal(["b", "worker", "c"], listed.Select(s => s.skinId));
        Assert.Equal("worker", catalog.GetDefaultForClass("worker")!.skinId);
        Assert.Equal(["worker", "sheikh", ""], new[] { "c", "sheikh", "nobody" }.Select(catalog.ResolveClassId));
    }

    /// <summary>
    /// Halfway from 2 to 6, speed 4 gives 1 + 0.5 * 0.5 = 1.25; beyond the run it stays at 1.5, and
    /// a run slower than the walk gives 1.
    /// </summary>
    [Theory]
    [InlineData(2, 6, 1, 1)]
    [InlineData(2, 6, 4, 1.25f)]
    [InlineData(2, 6, 9, 1.5f)]
    [InlineData(6, 2, 9, 1)]
    public void A_skins_pace_goes_over_from_its_walk_to_its_run(float walk, float run, float speed, float scale) =>
        Assert.Equal(scale, new SkinAnimationSlots { walkBlendSpeed = walk, runBlendSpeed = run }.EvaluateLocomotionScale(speed, 1, 1.5f));

    private static SkinData Skin(string id, int order) =>
        new()
        {
            skinId = id,
            classId = "worker",
            sortOrder = order,
        };
}
