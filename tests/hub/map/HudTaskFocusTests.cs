using Quarnby.Staging;
using static Quarnby.HudTaskFocus;
using Contract = Quarnby.ContractDeliveryTask.Stage;
using Port = Quarnby.PortDeliveryTask.Stage;

namespace Quarnby.Tests;

public sealed class HudTaskFocusTests : IDisposable
{
    public void Dispose() => Reset();

    [Theory]
    [InlineData(PinSource.Mission, true, Port.PickupAtPort, Contract.Tracked, HudTaskKind.Mission)]
    [InlineData(PinSource.Mission, false, Port.None, Contract.Tracked, HudTaskKind.Contract)]
    [InlineData(PinSource.Contract, true, Port.PickupAtPort, Contract.Tracked, HudTaskKind.Contract)]
    [InlineData(PinSource.Contract, true, Port.PickupAtPort, Contract.DeliverToNpc, HudTaskKind.Port)]
    [InlineData(PinSource.None, true, Port.ExportSend, Contract.DeliverToNpc, HudTaskKind.Contract)]
    [InlineData(PinSource.None, true, Port.MakeForCity, Contract.None, HudTaskKind.Port)]
    [InlineData(PinSource.None, true, Port.WaitingDelivery, Contract.None, HudTaskKind.Mission)]
    [InlineData(PinSource.None, false, Port.WaitingDelivery, Contract.None, HudTaskKind.Port)]
    [InlineData(PinSource.None, true, Port.None, Contract.None, HudTaskKind.Mission)]
    [InlineData(PinSource.None, false, Port.None, Contract.None, HudTaskKind.None)]
    public void The_pin_goes_first_then_goods_on_their_way(PinSource pin, bool hasMission, Port port, Contract contract, HudTaskKind leads)
    {
        Reset();
        if (pin == PinSource.Mission)
            PinMission();
        if (pin == PinSource.Contract)
            PinContract();
        Assert.Equal(leads, Choose(hasMission, hasMission, new() { stage = port }, contract));
    }

    [Fact]
    public void A_pin_on_missions_holds_nothing_back_while_none_is_tracked()
    {
        using var stage = Stage.NewGame();
        PortScenes.Trade.LoadFromSave(PortScenes.BusyDay(hasSecondSlot: true));
        PortScenes.CityOrders("medicine", 5);
        MissionManager.Instance!.UntrackMission();
        Reset();
        var kind = ResolveActive(out _, out _);
        Assert.Equal(HudTaskKind.Port, kind);
        PinMission();
        Assert.Equal(kind, ResolveActive(out _, out _));
    }

    [Fact]
    public void After_a_contract_comes_the_mission_that_the_player_had_chosen()
    {
        using var stage = Stage.NewGame();
        stage.OpenContracts();
        var contracts = ContractManager.Instance!;
        foreach (var (chosen, next) in new[] { (PinSource.Mission, PinSource.Mission), (PinSource.None, PinSource.Contract) })
        {
            Reset();
            if (chosen == PinSource.Mission)
                PinMission();
            Assert.True(contracts.TryAcceptOffer(ContractPlay.Buyer, out _));
            Assert.Equal(PinSource.Contract, Pin);
            Assert.True(contracts.AbandonContract(contracts.GetTrackedContract()));
            Assert.Equal(next, Pin);
        }
    }

    [Theory]
    [InlineData(false, HudTaskKind.Port)]
    [InlineData(true, HudTaskKind.Mission)]
    public void An_order_goes_first_unless_it_brings_nothing(bool isUnpaid, HudTaskKind leads)
    {
        Reset();
        Assert.Equal(
            leads,
            Choose(isMissionTracked: true, hasGoal: true, new() { stage = Port.DeliverToCity, canWait = isUnpaid }, Contract.None)
        );
    }
}
