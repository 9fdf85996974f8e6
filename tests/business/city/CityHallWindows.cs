using Quarnby.Staging;
using static Quarnby.Tests.CitySetup;

namespace Quarnby.Tests;

public sealed class CityHallChoosing : WindowSample<CityHallPanelUI>
{
    public override void Open(Stage stage)
    {
        var offers = new List<CityOrderSaveData> { Order("medicine", 18, 3060), Order("furniture_set", 3, 4800, crates: 1) };
        stage.Load(
            new()
            {
                points = 245_500,
                grantedRewardLevel = 7,
                offeredOrders = offers,
            },
            trips: 45
        );
        Panel.Open();
    }
}

public sealed class CityHallFollowing : WindowSample<CityHallPanelUI>
{
    public override void Open(Stage stage)
    {
        stage.Load(new() { activeOrder = Order("concrete_block", 12, 1320, crates: 3) });
        Panel.Open();
    }
}

public sealed class CityHallWaiting : WindowSample<CityHallPanelUI>
{
    public override Func<Stage> OwnStage => static () => Stage.NewGame();

    public override void Open(Stage stage) => Panel.Open();
}
