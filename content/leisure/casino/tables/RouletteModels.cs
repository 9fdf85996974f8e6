using static Quarnby.Content.CasinoLook;

namespace Quarnby.Content;

/// <summary>The table with its origin in the middle of the felt, and the wheel. The players look toward +z.</summary>
internal static class RouletteModels
{
    public const float Length = 2.6f,
        Width = 1.3f;

    public static readonly Vector3 WheelAt = new(-0.78f, 0.02f, 0),
        BoardAt = new(-0.16f, 0, 0.3f),
        PostAt = new(-1.22f, 0.52f, 0.6f);

    /// <summary>The board's y runs toward the player.</summary>
    public static readonly Vector2 CellSize = new(0.102f, -0.13f);

    public static readonly Model Table = ModelRecipe.Make("roulette table", BuildTable, CasinoTables.Wood),
        Felt = ModelRecipe.Make("roulette felt", BuildFelt, NearOnly),
        Bowl = ModelRecipe.Make("roulette bowl", BuildBowl, NearOnly),
        Rotor = ModelRecipe.Make("roulette rotor", BuildRotor, NearOnly),
        Ball = ModelRecipe.Make("roulette ball", static kit => kit.Ball(default, 0.0125f, new(Color.White, 0.6f, Glow: 0.4f), 8), Printed);

    /// <summary>From a few steps away the numbers can't be read, and are left out.</summary>
    private static Baking NearOnly => Printed with { Levels = 2, SwitchAt = [5.5f], DropShare = 0.01f };

    /// <summary>The two words of the felt are no part of its model, for they follow the language.</summary>
    public static void WriteWords(Node table)
    {
        if (!GraphicsSettings.CanDraw)
            return;
        Write("roulette_even", RouletteBetKind.Even);
        Write("roulette_odd", RouletteBetKind.Odd);

        void Write(string key, RouletteBetKind kind)
        {
            var spot = RouletteRules.Spots.First(spot => spot.kind == kind);
            var at = BoardAt + new Vector3(spot.cx * CellSize.X, 0.0015f, spot.cy * CellSize.Y);
            new Sign(key, at, 0.185f, 0.07f).Write(table).Node.Parent!.LocalRotation = Maths.FromAngles(90, 0, 0);
        }
    }

    private static void BuildTable(ModelKit kit)
    {
        kit.Box(new(0, -0.08f, 0), new(Length, 0.14f, Width), Mahogany, 0.02f);
        foreach (var _ in kit.Round(2))
        {
            kit.Box(new(0, 0.005f, Width / 2), new(Length + 0.1f, 0.07f, 0.1f), Leather, 0.03f);
            kit.Box(new(Length / 2, 0.005f, 0), new(0.1f, 0.07f, Width), Leather, 0.03f);
            CasinoTables.Leg(kit, 0.8f, 0);
        }
        kit.Cylinder(PostAt with { Y = 0 }, PostAt with { Y = 0.25f }, 0.016f, Brass, 8, 0);
        kit.Box(PostAt + new Vector3(0, 0.08f, 0), new(0.22f, 0.76f, 0.04f), Brass, 0.008f);
        kit.Box(PostAt + new Vector3(0, 0.08f, -0.004f), new(0.19f, 0.73f, 0.04f), Board.Flat, 0);
        foreach (var i in kit.Row(12, new(0.046f, 0, 0)))
            kit.Cylinder(
                new(0.1f, 0, 0.5f),
                new(0.1f, 0.035f + (i * 3 % 4 * 0.012f), 0.5f),
                0.0195f,
                new(ChipButton.ChipPalette[i / 2]),
                10,
                0
            );
    }

    private static void BuildFelt(ModelKit kit)
    {
        const float line = 0.006f,
            coat = 0.0005f;
        kit.Patch(Baize, 0, 0, Length, Width, 0);
        using var _ = kit.At(BoardAt);
        foreach (var spot in RouletteRules.Spots.Where(static spot => spot.isCell))
        {
            var (at, size) = (new Vector2(spot.cx, spot.cy) * CellSize, new Vector2(spot.w, -spot.h) * CellSize);
            kit.Patch(Ivory, at.X, at.Y, size.X + line, size.Y + line, coat);
            kit.Patch(spot.inside ? FinishOf(spot.id) : Baize, at.X, at.Y, size.X - line, size.Y - line, 2 * coat);
            if (spot.kind is RouletteBetKind.Red or RouletteBetKind.Black)
                kit.Diamond(FinishOf(spot.numbers[0]), at.X, at.Y, 0.16f, 0.09f, 3 * coat);
            else if (kit.Level == 0 && spot.kind is not (RouletteBetKind.Even or RouletteBetKind.Odd))
                kit.Write(RoulettePanelLayout.CaptionOf(spot), Ivory, at.X, at.Y, spot.w > 1 || spot.inside ? 0.042f : 0.034f, 3 * coat);
        }
    }

    private static void BuildBowl(ModelKit kit)
    {
        kit.Lathe(Mahogany, 48, (0.4f, -0.02f), (0.425f, 0.04f), (0.425f, 0.082f), (0.41f, 0.095f), (0.382f, 0.095f));
        kit.Lathe(Brass, 48, (0.382f, 0.095f), (0.374f, 0.088f), (0.374f, 0.064f));
        kit.Lathe(Finish.Of("#96602F", 0.4f), 48, (0.374f, 0.064f), (0.311f, 0.031f), (0.311f, 0.02f));
        foreach (var i in kit.Round(8))
            using (kit.At(0, 0.043f, 0.333f, pitch: -27.6f))
                kit.Diamond(Gilt, 0, 0, i % 2 == 0 ? 0.04f : 0.014f, i % 2 == 0 ? 0.014f : 0.034f, 0.002f);
    }

    /// <summary>The zero lies toward +z, and the others follow it clockwise.</summary>
    private static void BuildRotor(ModelKit kit)
    {
        const float floor = 0.0175f,
            ring = 0.03f,
            half = RouletteWheelView.PocketStep / 2;
        foreach (var number in RouletteRules.WheelOrder)
        {
            using var pocket = kit.At(0, 0, 0, yaw: RouletteRules.WheelIndexOf(number) * RouletteWheelView.PocketStep);
            Sector(FinishOf(number).Darker(0.85f), 0.2f, 0.258f, floor);
            Sector(FinishOf(number), 0.256f, 0.312f, ring);
            if (kit.Level > 0)
                continue;
            kit.Write($"{number}", Ivory, 0, 0.285f, 0.0235f, ring + 0.0006f, turn: 180);
            using (kit.At(0, 0, 0, yaw: half))
            {
                kit.Block(new(0, floor, 0.229f), new(0.003f, 0.011f, 0.056f), Brass, 0);
                kit.Patch(Gilt, 0, 0.284f, 0.0016f, 0.056f, ring + 0.0004f);
            }
        }
        kit.Lathe(Brass, 37, (0.259f, ring), (0.257f, ring + 0.002f), (0.254f, ring), (0.254f, floor));
        kit.Lathe(Brass, 37, (0.204f, floor), (0.204f, ring), (0.197f, ring + 0.003f));
        kit.Lathe(Finish.Of("#7A4424", 0.4f), 37, (0.198f, ring + 0.002f), (0.05f, 0.065f));
        kit.Lathe(Brass, 16, (0.055f, 0.062f), (0.045f, 0.075f), (0.016f, 0.09f), (0.013f, 0.135f), (0.024f, 0.148f), (0, 0.17f));
        foreach (var _ in kit.Round(4))
        {
            kit.Cylinder(new(0, 0.125f, 0), new(0, 0.125f, 0.09f), 0.005f, Brass, 6, 0);
            kit.Ball(new(0, 0.125f, 0.095f), 0.011f, Brass, 4);
        }

        void Sector(Finish color, float from, float to, float y) =>
            kit.Print(
                color,
                y,
                Prints.Toward(-half) * from,
                Prints.Toward(-half) * to,
                Prints.Toward(half) * to,
                Prints.Toward(half) * from
            );
    }
}
