using System.Text;

namespace Quarnby;

/// <summary>The layout string, "no:grid:x:z:rot;" for each placed piece. Reading never fails: what is broken is left out and counted.</summary>
public static class FurnitureDecor
{
    public const int FormatVersion = 1;
    public const int MaxItemsStringLength = 4096;
    public const int MaxGrids = 8;
    public const int MaxCoord = 255;
    public const int MaxNo = 65535;
    public const int FieldCount = 5;
    private const int MaxStars = 5;

    private static readonly StringBuilder Builder = new(1024);
    private static readonly List<PlacedItem> Scratch = new(128);

    public static int Parse(string? items, List<PlacedItem> into) => Parse(items, into, out _);

    public static int Parse(string? items, List<PlacedItem> into, out int skipped)
    {
        into.Clear();
        skipped = 0;
        Span<int> fields = stackalloc int[FieldCount];
        var text = items.AsSpan();
        foreach (var range in text.Split(';'))
        {
            if (text[range].IsEmpty)
                continue;
            if (FurnitureTokens.TryRead(text[range], fields, MaxNo) && fields is [>= 1, < MaxGrids, <= MaxCoord, <= MaxCoord, <= 3])
                into.Add(new(fields[0], fields[1], fields[2], fields[3], fields[4]));
            else
                skipped++;
        }
        return into.Count;
    }

    public static string Serialize(IReadOnlyList<PlacedItem>? placed)
    {
        Builder.Clear();
        foreach (var one in placed ?? [])
            if (one.no != 0)
                Builder.Append($"{one.no}:{one.grid}:{one.x}:{one.z}:{one.rot};");
        return Builder.ToString();
    }

    /// <summary>Tokens, whether they can be read or not.</summary>
    public static int CountItems(string? items)
    {
        var count = 0;
        var text = items.AsSpan();
        foreach (var range in text.Split(';'))
            count += text[range].IsEmpty ? 0 : 1;
        return count;
    }

    public static bool IsWithinLimit(string? items) => items is null or { Length: <= MaxItemsStringLength };

    public static int ComputeComfort(IReadOnlyList<PlacedItem>? placed, FurnitureCatalog? catalog) =>
        placed?.Sum(one => catalog?.GetByNo(one.no)?.comfort ?? 0) ?? 0;

    public static long ComputeNetWorth(IReadOnlyList<PlacedItem>? placed, FurnitureCatalog? catalog) =>
        placed?.Sum(one => catalog?.GetByNo(one.no)?.NetWorth ?? 0L) ?? 0;

    public static void ComputeFromString(string? items, FurnitureCatalog? catalog, out int comfort, out long netWorth)
    {
        Parse(items, Scratch);
        (comfort, netWorth) = (ComputeComfort(Scratch, catalog), ComputeNetWorth(Scratch, catalog));
        Scratch.Clear();
    }

    public static int ComfortStars(int comfort, int[]? thresholds) =>
        thresholds?.Take(MaxStars).TakeWhile(threshold => comfort >= threshold).Count() ?? 0;

    /// <summary>For the console.</summary>
    public static bool SelfTest(out string report)
    {
        const int count = 60;
        var made = new List<PlacedItem>();
        while (made.Count < count)
            made.Add(new(1 + Any(MaxNo), Any(MaxGrids), Any(MaxCoord + 1), Any(MaxCoord + 1), Any(4)));
        var (text, read) = (Serialize(made), new List<PlacedItem>());
        var back = Parse(text, read, out var lost);
        var returns = back == count && lost == 0 && made.Zip(read).All(static pair => pair.First.SamePlace(pair.Second));

        var kept = Parse("garbage;1:0:2:3:1;;7:0:0:0:4;0:0:0:0:0;9:1:2:3:0:5;abc:1:2:3:0;12:7:255:255:3", read, out var broken);
        var drops = broken == 5 && read is [{ no: 1 }, { no: 12, x: 255, rot: 3 }];

        var isEmpty = Parse("", read, out var none) == 0 && none == 0;
        var counts = isEmpty && (CountItems(""), CountItems("1:0:0:0:0;2:0:0:0:0"), CountItems("1:0:0:0:0;")) == (0, 2, 1);

        int[] steps = [10, 30, 60, 100, 150];
        var stars = (ComfortStars(0, steps), ComfortStars(35, steps), ComfortStars(999, steps)) == (0, 2, 5);

        report =
            $"round-trip {back}/{count} (skipped {lost}) {returns}; битые токены {kept}/2 (skipped {broken}/5) {drops}; "
            + $"пустая/счётчик {counts}; звёзды {stars}; длина {text.Length} симв. на 60 предметов";
        return returns && drops && counts && stars;

        static int Any(int end) => Chance.Range(0, end);
    }
}
