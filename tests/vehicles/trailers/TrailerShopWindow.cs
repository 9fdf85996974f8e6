/*
 * Shows the trailer shop as a sample window, with a two-line message over a park in which Fill has
 * granted each missing model.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public class TrailerShopWindow : WindowSample<TrailerShopPanelUI>
{
    public override void Fill(Stage stage)
    {
        var trailers = TrailerManager.Instance!;
        // Models already owned are skipped, so a second call adds nothing.
        foreach (var model in trailers.GetCatalog().Where(model => trailers.OwnedCountOf(model.trailerId) == 0))
            trailers.GrantTrailer(model, "sample");
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        Panel.ShowMessage($"{Loc.Get("trailer_delivered_dealer_msg")}\n{Loc.Get("trailer_need_tractor")}");
    }
}
