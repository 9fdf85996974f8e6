using System.Globalization;

namespace Quarnby;

/// <summary>The names of rigs as the player reads them.</summary>
public static class RigNames
{
    private const string CloneSuffix = "(Clone)";

    /// <summary>By the number at the end of the object's name.</summary>
    public static string Display(string? rawName)
    {
        var name = rawName ?? "";
        if (name.EndsWith(CloneSuffix, StringComparison.Ordinal))
            name = name[..^CloneSuffix.Length];
        var digits = name.Length - name.AsSpan().TrimEnd("0123456789").Length;
        return
            digits > 0 && int.TryParse(name.AsSpan(name.Length - digits), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? Loc.GetOr("rig_display_name", "Вышка {0}", number)
            : Loc.GetOr("rig_display_generic", "Нефтевышка");
    }
}
