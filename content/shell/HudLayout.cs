using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The parts of the HUD that every screen of the game shares.</summary>
public static class HudLayout
{
    private const float ToastCentre = 164, WidestToast = 900;

    /// <summary>The upper right corner: what the player owns.</summary>
    public static Row Balances() => Row(8,
            BalanceChip("money", out _, hasPlus: true).Named("Money"),
            BalanceChip("ingot", out _, hasPlus: true).Named("Ingots"),
            BalanceChip("order", out _).Named("Orders"),
            BalanceChip("barrel_full", out _).Named("Oil"))
        .At(Anchor.TopRight, Theme.ScreenEdge, Theme.ScreenEdge).Named("Balances");

    /// <summary>One short line that comes and goes.</summary>
    public static Row Toast(out Label message)
    {
        var toast = Row(0, Text("", 22).Named("Message").Out(out message).But(static label => (label.Wraps, label.Align) = (true, TextAlign.Centre)).MaxWidth(WidestToast))
            .Padded(new(28, 13)).At(Anchor.Bottom, 0, ToastCentre).But(static row => row.Node.Rect.Pivot = new(0.5f)).Named("Toast")
            .On(Theme.Panel, Theme.Corners.Button, static ground => (ground.Shadow, ground.CatchesTaps) = (Theme.ToastShadow, false))
            .With<Row, AlphaGroup>(static group => group.CatchesTaps = false);
        return toast;
    }
}
