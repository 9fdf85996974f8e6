/*
 * Models the additions to the cottage, one part for each step of the house's level. BuildingLots
 * hands Levels to a LevelledBuilding of type None, which shows them from the first on. Their order
 * matters, since the upper floor stands on the annex. Each build method moves the kit to its spot
 * in the yard and draws around it, while the solids in Levels and Veranda repeat that spot in the
 * yard's axes.
 */
using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>What uncle's cottage gains from level 2 on: a veranda, an annex, its upper floor and a garden. In the axes of the yard.</summary>
internal static class HomeModels
{
    private const float Floor = 3,
        AnnexWidth = 6,
        AnnexDepth = 6.2f;

    public static readonly Vector3 Aside = new(2, 0, 12);

    private static readonly Vector3 AnnexAt = new(-3.3f, 0, -2.8f);
    private static readonly Finish Plaster = Finish.Of("#EFE3C8"),
        Shutters = Finish.Of("#5F7A62");

    public static readonly Prop Veranda = Part("home veranda", BuildVeranda, Prop.Standing(10.1f, -2.5f, 3.6f, 0.2f, 5.4f));

    /// <summary>
    /// The upper floor has no solid of its own, and the garden's covers only the fountain, not the
    /// bushes around it.
    /// </summary>
    public static readonly Prop[] Levels =
    [
        Veranda,
        Part("home annex", BuildAnnex, Prop.Standing(AnnexAt.X, AnnexAt.Z, AnnexWidth, Floor, AnnexDepth)),
        Part("home upper floor", BuildUpperFloor),
        Part("home garden", BuildGarden, Prop.Standing(9, 8, 3, 0.6f, 3)),
    ];

    private static void BuildVeranda(ModelKit kit)
    {
        using var _ = kit.At(10.1f, 0, -2.5f);
        kit.Block(new(0, -0.3f, 0), new(3.6f, 0.5f, 5.4f), Palette.Wood, 0.03f);
        foreach (var post in kit.Row(3, new(0, 0, 2.6f)))
            kit.Block(new(1.7f, 0.2f, -2.6f), new(0.14f, 2.3f, 0.14f), HouseParts.Frame, 0.02f);
        kit.Box(new(1.7f, 1.1f, 0), new(0.07f, 0.08f, 5.3f), HouseParts.Frame, 0);
        foreach (var rail in kit.Row(13, new(0, 0, 0.4f)))
            kit.Block(new(1.7f, 0.2f, -2.4f), new(0.04f, 0.9f, 0.08f), HouseParts.Frame, 0);
        // The roof falls from 3 at the house to 2.5 at the outer edge. Above the posts its
        // underside is at about 2.49, so their tops at 2.5 just touch it.
        kit.Beam(new(2.1f, 2.5f, 0), new(-1.9f, 3, 0), 5.9f, 0.12f, HouseParts.Terracotta, 0.03f);
        kit.Lathe(Palette.White, 12, (0.3f, 0.2f), (0.05f, 0.3f), (0.05f, 0.9f), (0.6f, 0.92f), (0, 0.96f));
    }

    private static void BuildAnnex(ModelKit kit)
    {
        using var _ = kit.At(AnnexAt);
        HouseParts.Walls(kit, default, new(AnnexWidth + 0.2f, Floor, AnnexDepth), Plaster);
        // The slab ends at 3.15, so the upper floor, which starts at 3, stands slightly sunk in
        // it.
        kit.Block(new(0, Floor - 0.1f, 0), new(AnnexWidth + 0.5f, 0.25f, AnnexDepth + 0.4f), HouseParts.Brown, 0.03f);
        // The annex walls are 0.2 wider than AnnexWidth, so the side windows must move out by half
        // of that or they would sink into the wall.
        Windows(kit, 1.65f, 0.1f);
    }

    private static void BuildUpperFloor(ModelKit kit)
    {
        using var _ = kit.At(AnnexAt with { Y = Floor });
        kit.Block(default, new(AnnexWidth, Floor, AnnexDepth), Plaster, 0.05f);
        Windows(kit, 1.6f, 0);
        using (kit.At(0, Floor, 0, yaw: 90))
            HouseParts.GabledRoof(kit, default, AnnexDepth, AnnexWidth, 2.1f, HouseParts.Terracotta, Plaster);
        HouseParts.Window(kit, new(0, Floor + 0.7f, AnnexDepth / 2), 3, 0.7f, 0.7f);
    }

    private static void Windows(ModelKit kit, float height, float wider)
    {
        // The kit turns by a quarter for each side. Even sides lie half the depth away, odd ones
        // half the width, with two windows on each.
        foreach (var side in kit.Round(4))
        foreach (var x in (float[])[-1.45f, 1.45f])
            HouseParts.Window(kit, new(x, height, side % 2 == 0 ? AnnexDepth / 2 : (AnnexWidth / 2) + wider), side, 1.1f, 1.3f, Shutters);
    }

    private static void BuildGarden(ModelKit kit)
    {
        Finish[] blooms = [Finish.Of("#E2503C"), Finish.Of("#F2EEE4"), Finish.Of("#E87FA0"), Finish.Of("#F0B92E")];
        using var _ = kit.At(9, 0, 8);
        Fountain(kit, default);
        kit.Lathe(Finish.Of("#CDB186").Flat, 18, (2.9f, 0), (2.9f, 0.04f), (0, 0.04f));
        // Fourteen bushes in a ring take the four colours in turn. The last has colour 1 and the
        // first colour 0, so neighbours differ where the ring closes as well.
        foreach (var i in kit.Round(14))
        {
            kit.Ball(new(0, 0.2f, 3.3f), new Vector3(0.6f, 0.4f, 0.45f), Leaves, 4, 0.2f, i);
            // The outer blooms sit 0.09 lower than the middle one, following the bush's curve.
            foreach (var x in (float[])[-0.3f, 0, 0.3f])
                kit.Ball(new(x, 0.58f - (x * x), 3.3f + (x * 0.3f)), 0.13f, blooms[i % blooms.Length], 3);
        }
    }
}
