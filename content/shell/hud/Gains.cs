using System.Globalization;
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>
/// Beside the balances: what the player has just earned, added up. Its time doesn't pass before a window, so that a reward that
/// came there is still seen afterwards, less what he spent there.
/// </summary>
internal sealed class Gains : Component
{
    private const float ShownSeconds = 3.5f,
        SumsWithin = 1;

    private readonly Dictionary<CurrencyType, (Row Chip, Label Amount, int Sum)> _gains = [];
    private float _secondsLeft;

    /// <summary>Left of the row that it is put on.</summary>
    public static Row Build()
    {
        var (money, gems) = (Chip("money", out var earned), Chip("ingot", out var found));
        var row = Row(8, money, gems)
            .Named("Gains")
            .With(
                (Gains gains) => (gains._gains[CurrencyType.Soft], gains._gains[CurrencyType.Hard]) = ((money, earned, 0), (gems, found, 0))
            );
        row.Node.GetOrAdd<LayoutItem>().IsFree = true;
        row.Node.Rect.AnchorMin = new(0, 0.5f);
        row.Node.Rect.AnchorMax = new(0, 0.5f);
        row.Node.Rect.Pivot = new(1, 0.5f);
        row.Node.Rect.Position = new(-8, 0);
        return row;
    }

    protected override void Started() => Listen(PlayerWallet.Instance?.OnCurrencyFlow, Add);

    protected override void Frame()
    {
        if (_secondsLeft <= 0 || Input.IsHeldBack)
            return;
        foreach (var (currency, gain) in _gains)
            if (gain.Sum < 0)
                Show(currency, gain with { Sum = 0 });
        _secondsLeft -= Time.RealDelta;
        if (_secondsLeft <= 0)
            Clear();
    }

    private static Row Chip(string icon, out Label amount) =>
        Row(8, Icon(icon, 26), Amount("", 22, Theme.Good).Out(out amount))
            .Padded(new(14, 0))
            .Height(48)
            .Named($"Gain {icon}")
            .OnGlass(color: Theme.HudCard)
            .Hidden();

    private void Add(CurrencyType currency, int change)
    {
        if (!_gains.ContainsKey(currency) || PlayerWallet.Instance is { IsTrickling: true } || (change <= 0 && !Input.IsHeldBack))
            return;
        // What was seen for a while is not told again with the next sum.
        if (_secondsLeft < ShownSeconds - SumsWithin)
            Clear();
        var gain = _gains[currency];
        _secondsLeft = ShownSeconds;
        Show(currency, gain with { Sum = (int)Math.Clamp((long)gain.Sum + change, int.MinValue, int.MaxValue) });
        if (change > 0)
            gain.Chip.Node.Rect.Punch(0.12f, 0.4f);
    }

    private void Clear()
    {
        foreach (var (currency, gain) in _gains)
            Show(currency, gain with { Sum = 0 });
    }

    private void Show(CurrencyType currency, (Row Chip, Label Amount, int Sum) gain)
    {
        _gains[currency] = gain;
        gain.Chip.Node.IsActive = gain.Sum > 0;
        if (gain.Sum > 0)
            gain.Amount.Text = gain.Sum < 1_000_000 ? $"+{gain.Sum}" : $"+{gain.Sum / 1e6f:0.0}M";
    }
}
