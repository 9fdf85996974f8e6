/*
 * Shows the guide's celebration popup with sample texts and an amount of 2900, without a callback
 * for continuing, as a window sample.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GuidePopupWindow : WindowSample<FtuePopupPanel>
{
    public override void Open(Stage stage) =>
        FtueManager.Instance!.Popup!.ShowCelebration(
            Loc.Get("ftue5_sale_title"),
            2900,
            Loc.Get("ftue5_sale_body"),
            Loc.Get("ftue5_next_prefix", Loc.Get("ftue5_next_company")),
            Loc.Get("ftue5_btn_next"),
            onContinue: null
        );
}
