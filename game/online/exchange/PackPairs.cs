using System.Globalization;

namespace Quarnby;

/// <summary>Packs as they travel: resource, count, resource, count and so on. An odd number at the end is a deadline.</summary>
public static class PackPairs
{
    public static IEnumerable<(ResourceType Type, int Count)> Read(int[]? pairs)
    {
        for (var i = 0; i + 1 < pairs?.Length; i += 2)
            yield return ((ResourceType)pairs[i], pairs[i + 1]);
    }

    /// <summary>Counts below 1 are left out.</summary>
    public static int[] Write(IEnumerable<(ResourceType Type, int Count)> goods) =>
        [.. goods.Where(static pair => pair.Count > 0).SelectMany(static pair => new[] { (int)pair.Type, pair.Count })];

    public static string ToText(int[] pairs) => string.Join(',', pairs);

    /// <summary>A text from elsewhere may say anything.</summary>
    public static int[] Parse(string text) =>
        [.. text.Split(',').Select(static number => int.TryParse(number, CultureInfo.InvariantCulture, out var value) ? value : 0)];

    public static int? DeadlineOf(int[] pairs) => pairs.Length % 2 == 1 ? pairs[^1] : null;

    /// <summary>One for each pack.</summary>
    public static IEnumerable<ResourceType> Unfold(int[]? pairs) =>
        Read(pairs).SelectMany(static pair => Enumerable.Repeat(pair.Type, pair.Count));

    /// <summary>What an answer says was placed, held to what was sent, whatever it claims.</summary>
    public static int[] Within(int[]? sent, int[]? answer) =>
        Write(Read(sent).Select(pair => (pair.Type, Math.Min(pair.Count, CargoTransferManager.CountInPairs(answer, (int)pair.Type)))));

    /// <summary>What is left of the first without the second.</summary>
    public static int[] Without(int[] pairs, int[] gone) =>
        Write(Read(pairs).Select(pair => (pair.Type, pair.Count - Math.Max(0, CargoTransferManager.CountInPairs(gone, (int)pair.Type)))));

    /// <summary>Moves pack after pack, of each kind until one fails.</summary>
    /// <returns>Those that were moved, each kind once.</returns>
    public static int[] Move(int[] pairs, Func<ResourceType, bool> tryMoveOne)
    {
        var moved = new OrderedDictionary<ResourceType, int>();
        foreach (var (type, count) in Read(pairs))
            for (var i = 0; i < count && tryMoveOne(type); i++)
                moved[type] = moved.GetValueOrDefault(type) + 1;
        return Write(moved.Select(static pair => (pair.Key, pair.Value)));
    }
}
