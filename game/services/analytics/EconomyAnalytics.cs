namespace Quarnby;

/// <summary>Says what each movement of a currency was for.</summary>
[Pending]
public static class EconomyAnalytics
{
    public const int Money = 0;
    public const int Gems = 1;

    private static readonly string[] CurrencyNames = ["money", "gems", "chips", "orders"];

    public static string CurrencyName(int currency) => CurrencyNames.ElementAtOrDefault(currency) ?? "";

    public static void Spend(string category, string item, int currency, int amount) { }

    public static void EarnPending(string source, string? item) { }

    public static void SpendPending(string category, string? item, int currency = -1, bool thisFrameOnly = false) { }
}
