using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GemQuestionWindow : WindowSample<HardCurrencyConfirmUI>
{
    public override void Open(Stage stage) =>
        Panel.Show(Loc.Get("garage_panel_title"), Loc.Get("save_unreadable_body"), gemsCost: 12_000, onConfirm: null);
}
