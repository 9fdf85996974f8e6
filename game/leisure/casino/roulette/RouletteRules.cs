using static Quarnby.RouletteBetKind;

namespace Quarnby;

/// <summary>Roulette with a single zero. Ids of spots travel between players: their order is part of <see cref="LayoutVersion"/>.</summary>
public static class RouletteRules
{
    public const int PocketCount = 37,
        LayoutVersion = 1;
    public const float BoardMinX = -1,
        BoardMaxX = 13,
        BoardMinY = 0,
        BoardMaxY = 5;

    /// <summary>How thick a spot on a line is.</summary>
    public const float EdgeHit = 0.42f;
    public const float DefaultSpinRevolutions = 10,
        DefaultSpinDecayPower = 2.4f;

    private const int Columns = 12,
        Rows = 3;

    // csharpier-ignore
    public static ReadOnlySpan<int> WheelOrder =>
    [
        0, 32, 15, 19, 4, 21, 2, 25, 17, 34, 6, 27, 13, 36, 11, 30, 8, 23, 10,
        5, 24, 16, 33, 1, 20, 14, 31, 9, 22, 18, 29, 7, 28, 12, 35, 3, 26,
    ];
    public static ReadOnlySpan<int> RedNumbers => [1, 3, 5, 7, 9, 12, 14, 16, 18, 19, 21, 23, 25, 27, 30, 32, 34, 36];

    public static IReadOnlyList<RouletteSpot> Spots { get; } = BuildSpots();
    public static int SpotCount => Spots.Count;

    public static bool IsSpot(int id) => id >= 0 && id < SpotCount;

    public static bool IsRed(int n) => RedNumbers.Contains(n);

    public static bool IsBlack(int n) => n is >= 1 and < PocketCount && !IsRed(n);

    public static int NumberAt(int col, int row) => (3 * col) - row + 3;

    public static int WheelIndexOf(int n) => Math.Max(0, WheelOrder.IndexOf(n));

    public static bool Covers(RouletteSpot? spot, int result) =>
        spot is not null && result is >= 0 and < PocketCount && (spot.mask & (1UL << result)) != 0;

    /// <summary>All that comes back of one bet, its stake included.</summary>
    public static long Payout(RouletteSpot? spot, int amount, int result, bool laPartage) =>
        spot is null || amount <= 0 ? 0
        : Covers(spot, result) ? amount * (spot.payout + 1L)
        : result == 0 && laPartage && spot.evenMoney ? amount / 2
        : 0;

    /// <param name="amounts">By spot.</param>
    public static int TotalPayout(int[]? amounts, int result, bool laPartage) =>
        CasinoManager.Capped(Spots.Zip(amounts ?? [], (spot, amount) => Payout(spot, amount, result, laPartage)).Sum());

    public static int TotalStake(int[]? amounts) => CasinoManager.Capped(amounts?.Sum(static amount => Math.Max(0L, amount)) ?? 0);

    /// <summary>What the ball has still to go when this share of the spin is over.</summary>
    public static float SpinTravelDegrees(float t, float revolutions, float decayPower) =>
        (float)(revolutions * 360.0 * Math.Pow(1.0 - Maths.Clamp01(t), decayPower));

    public static float SpinSpeed01(float t, float decayPower) => (float)Math.Pow(1.0 - Maths.Clamp01(t), decayPower - 1.0);

    /// <summary>The bytes up to 221 give each number six times.</summary>
    public static int Roll()
    {
        Span<byte> drawn = stackalloc byte[1];
        do SecureRandom.Fill(drawn);
        while (drawn[0] >= 6 * PocketCount);
        return drawn[0] % PocketCount;
    }

    private static List<RouletteSpot> BuildSpots()
    {
        List<RouletteSpot> spots = [];
        spots.Add(Straight, -0.5f, 1.5f, 1, Rows, [0]);
        for (var n = 1; n < PocketCount; n++)
            spots.Add(Straight, ((n - 1) / Rows) + 0.5f, 2.5f - ((n - 1) % Rows), 1, 1, [n]);
        AddLines(spots);
        AddCorners(spots);
        AddOutside(spots);
        return spots;
    }

    private static void AddLines(List<RouletteSpot> spots)
    {
        const float length = 1 - EdgeHit;
        for (var c = 0; c < Columns; c++)
        for (var r = 1; r < Rows; r++)
            spots.Add(Split, c + 0.5f, r, length, EdgeHit, [NumberAt(c, r - 1), NumberAt(c, r)]);
        for (var r = 0; r < Rows; r++)
        for (var c = 1; c < Columns; c++)
            spots.Add(Split, c, r + 0.5f, EdgeHit, length, [NumberAt(c - 1, r), NumberAt(c, r)]);
        for (var r = 0; r < Rows; r++)
            spots.Add(Split, 0, r + 0.5f, EdgeHit, length, [0, NumberAt(0, r)]);
        for (var c = 0; c < Columns; c++)
            spots.Add(Street, c + 0.5f, Rows, length, EdgeHit, StreetOf(c));
    }

    private static void AddCorners(List<RouletteSpot> spots)
    {
        Add(Trio, 0, 1, [0, 2, 3]);
        Add(Trio, 0, 2, [0, 1, 2]);
        Add(Basket, 0, Rows, [0, 1, 2, 3]);
        for (var c = 1; c < Columns; c++)
        for (var r = 1; r < Rows; r++)
            Add(Corner, c, r, [NumberAt(c - 1, r - 1), NumberAt(c - 1, r), NumberAt(c, r - 1), NumberAt(c, r)]);
        for (var c = 1; c < Columns; c++)
            Add(SixLine, c, Rows, [.. StreetOf(c - 1), .. StreetOf(c)]);

        void Add(RouletteBetKind kind, int x, int y, int[] numbers) => spots.Add(kind, x, y, EdgeHit, EdgeHit, numbers);
    }

    private static void AddOutside(List<RouletteSpot> spots)
    {
        var all = Enumerable.Range(1, 36).ToArray();
        for (var r = 0; r < Rows; r++)
            spots.Add(RouletteBetKind.Column, 12.5f, r + 0.5f, 1, 1, Array.FindAll(all, n => (n + r) % Rows == 0));
        for (var d = 0; d < 3; d++)
            spots.Add(Dozen, (4 * d) + 2, 3.5f, 4, 1, all[(12 * d)..(12 * (d + 1))]);
        Predicate<int>[] halves = [static n => n <= 18, int.IsEvenInteger, IsRed, IsBlack, int.IsOddInteger, static n => n > 18];
        for (var k = 0; k < halves.Length; k++)
            spots.Add(Low + (byte)k, (2 * k) + 1, 4.5f, 2, 1, Array.FindAll(all, halves[k]));
    }

    private static int[] StreetOf(int column) => [NumberAt(column, 0), NumberAt(column, 1), NumberAt(column, 2)];

    private static void Add(this List<RouletteSpot> spots, RouletteBetKind kind, float x, float y, float w, float h, int[] numbers) =>
        spots.Add(new(spots.Count, kind, numbers, x, y, w, h));
}
