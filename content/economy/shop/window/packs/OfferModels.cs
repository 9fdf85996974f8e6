/*
 * Composes the mixed bundles, the order packs and the free offers from pieces of Valuables and two
 * helpers of its own, Helmet and Stamp. Goods of several kinds are drawn into one ModelKit, so a
 * bundle is a single model with a single picture. The heights at which things rest on each other
 * are plain numbers worked out from the piece below, and must be changed along with it. The fields
 * hand the models to PackPictures.
 */
using static Quarnby.Content.Valuables;

namespace Quarnby.Content;

/// <summary>The bundles with their goods together, the packs of orders, and what is given away.</summary>
internal static class OfferModels
{
    public static readonly Model Starter = Make("starter", BuildStarter),
        Foreman = Make("foreman", BuildForeman),
        Magnate = Make("magnate", BuildMagnate),
        FewOrders = Make("few-orders", BuildFewOrders),
        ManyOrders = Make("many-orders", BuildManyOrders),
        Gift = Make("gift", BuildGift),
        Video = Make("video", BuildVideo);

    /// <summary>
    /// WadPile takes a place on the ground, but IngotPile stands around zero, so it needs a place
    /// opened for it. Two layers from two across give three ingots.
    /// </summary>
    private static void BuildStarter(ModelKit kit)
    {
        kit.Clipboard(0.1f, 0, -0.15f, yaw: 15);
        kit.WadPile(-0.25f, 0.1f, 3);
        using (kit.At(0.42f, 0, 0.15f))
            kit.IngotPile(2, 2);
    }

    private static void BuildForeman(ModelKit kit)
    {
        // The builder is called, not the finished Case model, so that the case is drawn into this
        // kit. The 0.28 below is the top of its wads.
        MoneyPackModels.BuildCase(kit);
        kit.Clipboard(0.3f, 0.28f, -0.3f);
        using (kit.At(-0.3f, 0.28f, 0.05f, yaw: -20))
            Helmet(kit, Palette.Orange);
        using (kit.At(0.45f, 0, 0.95f))
            kit.IngotPile(3, 2);
    }

    private static void BuildMagnate(ModelKit kit)
    {
        kit.Safe(Finish.Of("#2B2F3A", 0.5f), () => kit.IngotPile(4, 3));
        // The safe's body is 1.3 high around a middle at 0.7, so its roof, where the helmet rests,
        // is at 0.7 + 0.65 = 1.35.
        using (kit.At(0, 1.35f, 0))
            Helmet(kit, Palette.Red);
        kit.WadPile(0.1f, 0.78f, 2);
        kit.WadPile(0.82f, 0.6f, 4, yaw: 50);
        kit.Clipboard(0.9f, 0.3f, 0.1f, yaw: 30);
    }

    private static void BuildFewOrders(ModelKit kit)
    {
        kit.Clipboard(0, 0, 0, yaw: 12);
        Stamp(kit, 0.5f, 0.05f);
    }

    private static void BuildManyOrders(ModelKit kit)
    {
        foreach (var sheaf in kit.Row(6, new(0, 0.075f, 0)))
        {
            // The sine gives an uneven turn that is the same at each build: about 7.8 degrees for
            // sheaf 1 and -7.8 for sheaf 2. A cover of 0.016 and paper of 0.052 fit within the
            // step of 0.075.
            using var turn = kit.At(0.3f, 0, 0.1f, yaw: 9 * MathF.Sin(sheaf * 2.1f));
            kit.Block(default, new(0.55f, 0.016f, 0.73f), sheaf % 2 == 0 ? Palette.Blue : Palette.Orange, 0);
            using (kit.At(0, 0.016f, 0))
                kit.Order(0.052f);
        }
        kit.Clipboard(-0.42f, 0, 0.25f, yaw: 20);
        Stamp(kit, 0.85f, 0.1f);
    }

    private static void BuildGift(ModelKit kit)
    {
        var wrap = Finish.Of("#D8433A", 0.4f);
        kit.Block(default, new(0.8f, 0.6f, 0.8f), wrap);
        kit.Block(new(0, 0.56f, 0), new(0.88f, 0.16f, 0.88f), wrap);
        foreach (var _ in kit.Round(2))
        {
            // The ribbon is slightly larger than what it goes round, 0.815 against 0.8 here and
            // 0.895 against 0.88 on the lid; at equal size the faces would coincide and flicker or
            // vanish.
            kit.Block(default, new(0.16f, 0.6f, 0.815f), Gold, 0.004f);
            kit.Block(new(0, 0.555f, 0), new(0.16f, 0.175f, 0.895f), Gold, 0.006f);
        }
        // The loops of the bow start together on the axis just above the lid, and the ball drawn
        // after them hides the joint.
        foreach (var _ in kit.Round(4))
            kit.Tube(
                Gold,
                0.04f,
                8,
                new(0, 0.75f, 0),
                new(0.12f, 0.93f, 0),
                new(0.25f, 0.96f, 0),
                new(0.32f, 0.85f, 0),
                new(0.2f, 0.76f, 0)
            );
        kit.Ball(new(0, 0.79f, 0), 0.09f, Gold);
        kit.Ingot(0.72f, 0, 0.1f, yaw: -15);
    }

    private static void BuildVideo(ModelKit kit)
    {
        kit.Block(new(0, 0.06f, 0), new(1.1f, 0.8f, 0.5f), Palette.Teal, 0.07f);
        kit.Box(new(0.1f, 0.46f, 0.25f), new(0.74f, 0.6f, 0.04f), Finish.Of("#1F2A3A", 0.6f), 0.018f);
        // The screen's front is at 0.25 + 0.02 = 0.27, so the triangle at 0.28 lies before it and
        // is not swallowed.
        using (kit.At(0.1f, 0.46f, 0.28f))
            kit.Plate(Paper, Facing.Front, 0.02f, 0, new(0.11f, -0.16f), new(0.11f, 0.16f), new(-0.16f, 0));
        foreach (var _ in kit.Row(2, new(0, 0.2f, 0)))
            kit.Cylinder(new(-0.39f, 0.44f, 0.24f), new(-0.39f, 0.44f, 0.3f), 0.06f, Palette.Cream);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(0.38f, 0, 0), new(0.1f, 0.08f, 0.4f), Palette.DarkSteel);
            // The aerial starts at 0.85, just inside the set's top at 0.86, so that no gap shows;
            // the ball has to follow its upper end.
            kit.Cylinder(new(0, 0.85f, 0), new(0.24f, 1.15f, 0), 0.012f, Palette.Chrome, 6, 0);
            kit.Ball(new(0.24f, 1.15f, 0), 0.035f, Palette.Red);
        }
        using (kit.At(0.9f, 0, 0.15f))
            kit.IngotPile(2, 2);
    }

    /// <summary>
    /// Stands on the height zero of the current place, so the caller opens one first. The lamp at
    /// the front is gold whatever the shell.
    /// </summary>
    private static void Helmet(ModelKit kit, Finish shell)
    {
        kit.Lathe(shell, 18, (0, 0), (0.38f, 0), (0.38f, 0.025f), (0.3f, 0.06f), (0.28f, 0.18f), (0.21f, 0.29f), (0.1f, 0.35f), (0, 0.36f));
        kit.Ball(new(0, 0.17f, 0), new Vector3(0.06f, 0.22f, 0.3f), shell);
        kit.Cylinder(new(0, 0.16f, 0.26f), new(0, 0.17f, 0.33f), 0.06f, Gold);
    }

    private static void Stamp(ModelKit kit, float x, float z)
    {
        using var place = kit.At(x, 0, z);
        kit.Cylinder(default, new(0, 0.05f, 0), 0.12f, Gold);
        // The profile starts at 0.05, the top of the gold foot, so both heights change together.
        kit.Lathe(Palette.Red, 12, (0.09f, 0.05f), (0.035f, 0.1f), (0.035f, 0.18f), (0.075f, 0.24f), (0.06f, 0.3f), (0, 0.32f));
    }
}
