namespace Quarnby;

[Pending]
public sealed class CasinoManager : Manager<CasinoManager>
{
    public static event Action<int, int>? OnRoundSettled
    {
        add { }
        remove { }
    }

    public static event Action<int>? OnDailyChipsGranted
    {
        add { }
        remove { }
    }

    public static string FormatChips(long chips) => chips.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
}
