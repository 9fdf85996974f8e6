using System.Globalization;

namespace Quarnby;

/// <summary>Texts by key, in the player's language: <c>Loc.GetOr("hud_rig", "Вышка {0}", number)</c>.</summary>
public static class Loc
{
    public static bool Has(string key) => LocalizationManager.Instance?.HasKey(key) ?? false;

    /// <summary>The key itself when no table has it.</summary>
    public static string Get(string key, params object[] args) => LocalizationManager.Instance?.Get(key, args) ?? key;

    /// <summary>The Russian original stands in when no table has the key.</summary>
    public static string GetOr(string key, string fallback, params object[] args)
    {
        if (Has(key))
            return Get(key, args);
        if (args is not { Length: > 0 })
            return fallback;
        try
        {
            return string.Format(CultureInfo.CurrentCulture, fallback, args);
        }
        catch (FormatException)
        {
            return fallback;
        }
    }
}
