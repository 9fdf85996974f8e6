namespace Quarnby.Content;

/// <summary>Shops and workshops, 15 × 10 m, with a picture beside their sign.</summary>
internal static class ShopModels
{
    private const float Width = 15,
        Height = 4.4f,
        Depth = 10,
        Front = Depth / 2;
    /// <summary>
    /// All passes this to its recipes while the static fields are being set, so it must stay above
    /// All.
    /// </summary>
    private static readonly Baking Light = new() { LongestEdge = 3, SwitchAt = [20, 50, 110] };

    public static readonly Prop[] All =
    [
        Shop("cafe", "sign_cafe", "#E9C99A", "#B4603F", DrawCup),
        Shop("greengrocer", "sign_greengrocer", "#EBDDC0", "#5E7F3E", DrawApple),
        Shop("tool shop", "sign_tools", "#A9BDB8", "#3D6E9E", DrawHammer),
    ];

    /// <summary>
    /// The lambda keeps the colours and the picture of its shop, which lets one Build serve all
    /// three. HouseParts.Wall marks the wall as paintable, while the accent stays as given here.
    /// </summary>
    private static Prop Shop(string name, string words, string wall, string accent, Action<ModelKit> sign) =>
        new(
            ModelRecipe.Make(name, kit => Build(kit, HouseParts.Wall(wall), Finish.Of(accent), sign), Light, vanishAt: 520),
            Prop.Upright(Width, Height + 0.6f, Depth)
        )
        {
            Layer = "Buildings",
            Light = LampLight.Window with { Position = new(-3, 1.5f, Front + 1.5f), Radius = 13 },
            Signs = [new(words, new(-3.3f, Height + 0.75f, Front + 0.26f), 3.5f, 1.1f)],
        };

    private static void Build(ModelKit kit, Finish wall, Finish accent, Action<ModelKit> sign)
    {
        HouseParts.Walls(kit, default, new(Width, Height, Depth), wall);
        if (HouseParts.IsFar(kit))
        {
            // One pane from x = -6.7 to -0.1 covers both shop windows of the near model, and the
            // accent pane below takes the place of the awning. Keep them in line with ShopFront,
            // or the shop will jump when the level switches.
            HouseParts.Pane(kit, Palette.Glass with { Glow = 0.8f }, new(-3.4f, 1.75f, Front), 6.6f, 2.2f, 0.1f);
            HouseParts.Pane(kit, accent, new(-3.4f, 3.1f, Front), 7, 0.9f, 0.8f);
            HouseParts.Pane(kit, HouseParts.Room(4), new(5, 1.9f, Front), 3, 1.7f, 0.1f);
            kit.Box(new(-4.1f, Height + 0.75f, Front), new(5.6f, 1.5f, 0.3f), accent, 0);
            return;
        }
        // The half turn repeats the front edging at the back. BothSides does the same for left and
        // right, and all four rise above the flat roof to hide its rim.
        foreach (var _ in kit.Round(2))
            kit.Box(new(0, Height + 0.2f, Front - 0.1f), new(Width + 0.2f, 0.6f, 0.3f), HouseParts.Frame, 0.04f);
        foreach (var _ in kit.BothSides())
            kit.Box(new((Width / 2) - 0.1f, Height + 0.2f, 0), new(0.3f, 0.6f, Depth), HouseParts.Frame, 0.04f);
        ShopFront(kit, accent);
        // Its sign stands on the roof's edge.
        kit.Box(new(-4.1f, Height + 0.75f, Front + 0.1f), new(5.6f, 1.5f, 0.16f), accent, 0.04f);
        // The layers of the sign must keep their order in z: board to Front + 0.18, this panel to
        // 0.21, the picture round 0.24 and the lettering at 0.26. A thicker layer would swallow
        // those before it.
        kit.Box(new(-4.1f, Height + 0.75f, Front + 0.19f), new(5.3f, 1.2f, 0.04f), accent.Darker(0.82f).Flat, 0);
        using (kit.At(-5.7f, Height + 0.75f, Front + 0.24f))
            sign(kit);
        // Two units, at x = 2.4 and 4.8, with the second 0.6 m further forward. They stand on the
        // roof, hence Height as their foot.
        foreach (var i in kit.Row(2, new(2.4f, 0, 0.6f)))
            AirConditioner(kit, new(2.4f, Height, -1.6f));
        Behind(kit, accent);
    }

    private static void ShopFront(ModelKit kit, Finish accent)
    {
        // The fixed glow keeps these panes lit alike, whereas the window at x = 5 takes its light
        // from HouseParts.Room: 4 × 7 % 5 = 3, so 0.85.
        foreach (var x in (ReadOnlySpan<float>)[-5.2f, -1.7f])
            kit.Window(new(x, 1.75f, Front), 3.1f, 2.2f, HouseParts.Frame, Palette.Glass with { Glow = 0.8f }, columns: 2);
        HouseParts.Door(kit, new(1.6f, 0.1f, Front), accent);
        kit.Window(new(5, 1.9f, Front), 3, 1.7f, HouseParts.Frame, HouseParts.Room(4), columns: 3);
        // The pavement starts at the wall and reaches 1.8 m out. Its top at 0.08 is where the
        // crates below stand, and its footing covers sloping ground.
        kit.Block(new(0, -HouseParts.Footing, Front + 0.9f), new(Width, HouseParts.Footing + 0.08f, 1.8f), Palette.Concrete, 0.03f);
        // A striped awning.
        using (kit.At(-3.4f, 3.15f, Front, pitch: 24))
            foreach (var i in kit.Row(10, new(0.7f, 0, 0)))
            {
                // Stripes are as wide as the row's step, 0.7 m, so ten of them make 7 m without
                // gaps. They are laid inside the tilted frame, and the second box hangs from the
                // low edge as a valance.
                var cloth = i % 2 == 0 ? accent : HouseParts.Frame;
                kit.Box(new(-3.15f, 0, 0.85f), new(0.7f, 0.05f, 1.7f), cloth, 0);
                kit.Box(new(-3.15f, -0.13f, 1.7f), new(0.7f, 0.28f, 0.04f), cloth, 0);
            }
        foreach (var i in kit.Row(2, new(1.1f, 0, 0)))
        {
            kit.Block(new(3.9f, 0.08f, Front + 1.1f), new(0.8f, 0.5f, 0.6f), Palette.Wood, 0.03f);
            // The heap's middle is only 0.04 m above the crate's top, so about half of it sinks in
            // and it looks filled.
            kit.Ball(
                new(3.9f, 0.62f, Front + 1.1f),
                new Vector3(0.42f, 0.32f, 0.32f),
                i == 0 ? Finish.Of("#7C9142") : Finish.Of("#C08A35"),
                4,
                0.2f,
                i
            );
        }
    }

    /// <summary>Behind and at the sides, which a street corner shows as well.</summary>
    private static void Behind(ModelKit kit, Finish accent)
    {
        // In the turned frame x runs along the side wall, which is why lengths here come from
        // Depth and not Width.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            using (kit.At(Width / 2 * side, 0, 0, yaw: 90 * side))
            {
                // The cut toward zero gives rooms 3 and 5 on one side, 1 and 3 on the other.
                foreach (var x in (ReadOnlySpan<float>)[-2.6f, 0.4f])
                    HouseParts.Window(kit, new(x, 2.1f, 0), side + (int)x + 4, 1.7f, 1.3f);
                kit.Box(new(0, 3.75f, 0), new(Depth - 0.3f, 0.34f, 0.08f), accent.Flat, 0);
                kit.Tube(Palette.Steel, 0.06f, 6, new(4.6f, 0, 0.1f), new(4.6f, Height, 0.1f));
            }
        // After the half turn, Front means the back wall, and x = 3 lies at -3 in the shop's own
        // frame. The frame lasts until the method ends, so work on other walls has to come before
        // it.
        using var _ = kit.At(0, 0, 0, yaw: 180);
        HouseParts.Door(kit, new(3, 0.1f, Front), Palette.DarkSteel);
        foreach (var x in (ReadOnlySpan<float>)[-4, -1])
            HouseParts.Window(kit, new(x, 2.2f, Front), 1, 1.4f, 0.9f);
    }

    private static void AirConditioner(ModelKit kit, Vector3 foot)
    {
        kit.Block(foot, new(1.4f, 0.9f, 1), Palette.Steel, 0.04f);
        kit.Cylinder(foot + new Vector3(0, 0.9f, 0), foot + new Vector3(0, 0.96f, 0), 0.36f, Palette.DarkSteel, 10, 0);
    }

    private static void DrawCup(ModelKit kit)
    {
        // Pictures must stay thin and small: at x = -5.7 they have the board's left end, up to
        // where the lettering begins at about -5.05. Flat white parts stand out from the darker
        // panel.
        kit.Tapered(new(0, -0.05f, 0), new(0.5f, 0.6f, 0.06f), new(1.3f, 1), HouseParts.Frame.Flat, 0);
        kit.Box(new(0.42f, 0, 0), new(0.26f, 0.3f, 0.05f), HouseParts.Frame.Flat, 0);
        kit.Box(new(0, -0.42f, 0), new(0.9f, 0.07f, 0.06f), HouseParts.Frame.Flat, 0);
    }

    private static void DrawApple(ModelKit kit)
    {
        kit.Ball(new(0, -0.05f, 0), new Vector3(0.42f, 0.4f, 0.06f), Palette.Red.Flat, 6);
        kit.Box(new(0.05f, 0.4f, 0), new(0.06f, 0.24f, 0.05f), HouseParts.Frame.Flat, 0);
    }

    private static void DrawHammer(ModelKit kit)
    {
        // The tilt is undone when the method returns, so Build gets its frame back unchanged.
        using var _ = kit.At(0, 0, 0, roll: 35);
        kit.Box(new(0, -0.1f, 0), new(0.13f, 0.9f, 0.05f), HouseParts.Frame.Flat, 0);
        kit.Box(new(0, 0.34f, 0), new(0.62f, 0.24f, 0.06f), HouseParts.Frame.Flat, 0);
    }
}
