/*
 * Samples the older port panel on a stage without the trade, since with it the panel would hand
 * over to the dispatcher.
 */
using Quarnby.Staging;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class LegacyPortWindow : WindowSample<PortPanelUI>
{
    public override Func<Stage> OwnStage => static () => Stage.NewGame().WithoutTrade();

    public override void Fill(Stage stage)
    {
        SetOrders(50);
        Assert.True(Gate.TryOrder(Gate.Offers[2], out _));
    }

    public override void Open(Stage stage) => Panel.Open();
}
