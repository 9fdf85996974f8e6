/*
 * Samples the region panel after eight separate contributions of 100 barrels, 800 in all, made
 * through the manager.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RegionWindow : WindowSample<RegionPanelUI>
{
    public override bool ListsFit => true;

    public override void Fill(Stage stage)
    {
        for (var i = 0; i < 8; i++)
            RegionProgressManager.Instance!.AddPlayerBarrels(100);
    }

    public override void Open(Stage stage) => Panel.Open();
}
