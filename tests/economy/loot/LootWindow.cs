using Quarnby.Staging;
using static Quarnby.Tests.LootScenes;

namespace Quarnby.Tests;

public class LootWindow : WindowSample<LootPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        var stock = Stock(containers: 20, keys: 10, sinceLegendary: 37);
        stock.crates = [Crate(LootManager.CrateReady), Crate(LootManager.CrateUnlocking, 9000), Crate(LootManager.CrateQueued)];
        stock.scrap = 5000;
        Loot.LoadFromSave(stock);
        Panel.Open();
        stage.Run(0.3);
        GoOn(stage);
    }

    protected virtual void GoOn(Stage stage) { }
}

public sealed class LootOddsWindow : LootWindow
{
    protected override void GoOn(Stage stage) => stage.Tap("Odds");
}

public sealed class LootCollectionWindow : LootWindow
{
    protected override void GoOn(Stage stage)
    {
        stage.Tap("Collection");
        Panel.collectionTiles[0].Button!.Click();
    }
}

public sealed class LootRevealWindow : LootWindow
{
    protected override void GoOn(Stage stage)
    {
        Panel.reel.spinDuration = 0.1f;
        stage.Tap("CrateAction");
        stage.RunUntil(static () => Panel.Screen == LootPanelUI.PanelScreen.Reveal);
    }
}

public sealed class LootCardsWindow : LootWindow
{
    protected override void GoOn(Stage stage)
    {
        Panel.Close();
        // The game is shared with the other samples, which expect no prizes.
        Only("money_5000");
        Panel.Open();
        Loot.catalog = null;
        Panel.multiFlipInterval = 0;
        stage.Run(0.3);
        stage.Tap("OpenTen");
        stage.RunUntil(static () => Panel.multiOpenLastButton.IsUsable);
        stage.Tap("OpenLast");
        stage.Run(0.5);
    }
}
