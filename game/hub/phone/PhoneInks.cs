namespace Quarnby;

/// <summary>The colours in which the phone's bright page says how things stand.</summary>
public readonly record struct PhoneInks(Color Back, Color Ink)
{
    public static readonly PhoneInks Critical = new(Color.Hex("#F6D5CC"), Color.Hex("#8F2A1A")),
        Warning = new(Color.Hex("#F8E2B8"), Color.Hex("#7A4E0C")),
        Ready = new(Color.Hex("#DDEBC8"), Color.Hex("#355C19")),
        Timer = new(Color.Hex("#DCE6EF"), Color.Hex("#0E3050")),
        Stable = new(Color.Hex("#E7D2B8"), Color.Hex("#4A4038")),
        Demand = new(Color.Hex("#F7C04F"), Color.Hex("#2A2420"));
}
