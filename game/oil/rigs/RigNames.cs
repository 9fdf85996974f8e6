using System.Globalization;

namespace Quarnby;

/// <summary>The names of rigs as the player reads them.</summary>
public static class RigNames
{
    private const string CloneSuffix = "(Clone)",
        FirstRig = "Rig_First",
        BuiltPrefix = "Rig_Built_";

    /// <summary>By the number at the end of the object's name. Those that were built count on from the first.</summary>
    public static string Display(string? rawName)
    {
        var name = rawName ?? "";
        if (name.EndsWith(CloneSuffix, StringComparison.Ordinal))
            name = name[..^CloneSuffix.Length];
        // Its id in the save is written small.
        if (name.Equals(FirstRig, StringComparison.OrdinalIgnoreCase))
            return Numbered(1);
        var digits = name.Length - name.AsSpan().TrimEnd("0123456789").Length;
        return
            digits > 0 && int.TryParse(name.AsSpan(name.Length - digits), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? Numbered(name.StartsWith(BuiltPrefix, StringComparison.Ordinal) ? number + 1 : number)
            : Loc.GetOr("rig_display_generic", "Нефтевышка");
    }

    private static string Numbered(int number) => Loc.GetOr("rig_display_name", "Вышка {0}", number);
}
