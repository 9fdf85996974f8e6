using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.Tests.MenuPlay;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

/// <summary>The places that sell through the store, and what they make of its answers.</summary>
public sealed class StoreCounterTests
{
    public enum Trouble
    {
        Cancel,
        Refusal,
        Silence,
    }

    public static TheoryData<Trouble> Troubles => [.. Enum.GetValues<Trouble>()];

    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_menu_sells_a_skin_by_gamepad_also_after_trouble(Trouble trouble)
    {
        using var stage = Begin("engineer");
        stage.PressAll(Key.GamepadWest, Key.GamepadLeft, Key.GamepadSouth);
        Meet(stage, trouble);
        Assert.Equal(trouble != Trouble.Cancel, stage.Sees(Loc.Get("menu_iap_purchase_failed")));
        Assert.Equal(trouble == Trouble.Cancel, !Menu.confirmDeleteDialog.IsVisible);
        Assert.False(SkinManager.IsOwned("sheikh"));
        if (trouble != Trouble.Cancel)
            stage.PressAll(Key.GamepadSouth);

        OrderAgain(stage, trouble, () => stage.PressAll(Key.GamepadSouth));
        stage.Kill();
        Assert.Equal("sheikh", Saved.selectedSkinId);
    }

    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_wardrobe_sells_a_skin_that_can_be_worn_also_after_trouble(Trouble trouble)
    {
        using var stage = InGame();
        WardrobePanelUI.Instance!.Open();
        stage.Run(0.3);
        stage.Tap("Blowout Tamer");
        stage.Tap("WardrobeAction");
        Meet(stage, trouble);
        Assert.Equal(trouble != Trouble.Cancel, stage.Sees(Loc.Get("menu_iap_purchase_failed")));

        OrderAgain(stage, trouble, () => stage.Tap("WardrobeAction"));
        Assert.True(stage.Sees(Loc.Get("wardrobe_purchased", "Blowout Tamer")));
        stage.Tap("Put on");
        stage.Kill();
        Assert.Equal("worker_fire", SkinManager.WornSkinId);
    }

    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_banner_sells_the_starter_pack_by_gamepad_also_after_trouble(Trouble trouble)
    {
        using var stage = Begin("worker");
        Assert.True(stage.Sees("400"));
        stage.PressAll(Key.GamepadLeftStick);
        Meet(stage, trouble);
        Assert.Equal(trouble != Trouble.Cancel, stage.Sees(Loc.Get("menu_iap_purchase_failed")));

        OrderAgain(stage, trouble, () => stage.PressAll(Key.GamepadLeftStick));
        Assert.Equal((250_000, 450), (Saved.money, Saved.gems));
        Assert.True(stage.Sees("450"));
        Assert.False(stage.Sees("BuyStarterPack"));
    }

    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_question_for_gems_sells_the_pack_that_is_missing_also_after_trouble(Trouble trouble)
    {
        using var stage = InGame();
        var isPaid = false;
        static string Offer() => ShopDeficitOffer.FormatLabel(Store.GemPacks[0]);
        HardCurrencyConfirmUI.Instance!.Show("", "", 200, () => isPaid = true);
        stage.Run(0.3);
        stage.Tap(Offer());
        Meet(stage, trouble);
        OrderAgain(stage, trouble, () => stage.Tap(Offer()));
        Assert.Equal(isPaid ? 50 : 250, PlayerWallet.Instance!.Gems);
    }

    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_dealership_sells_the_tractor_with_its_trailer_also_after_trouble_and_it_drives(Trouble trouble)
    {
        using var stage = InGame();
        Scenes.FindTagged("Player")!.SetPlace(Land.On(716, 440) + new Vector3(0, 0.1f, 0), Maths.Yaw(180));
        stage.Run(0.5);
        stage.PressAll(Key.E);
        void Order() => Scenes.Find<CarDealershipTerminal>()!.OnVehicleSelected(Store.GetVehicleByProductId(Tractor));
        Order();
        Meet(stage, trouble);
        OrderAgain(stage, trouble, Order);
        stage.RunUntil(() => stage.Sees("Continue"));
        stage.Kill();
        Assert.Equal(["pickup#1", "truck_mack#1"], GarageManager.Instance!.GetOwnedVehicleIds());
        Assert.Single(SaveManager.Instance!.CurrentData!.trailers);

        var tractor = GarageManager.Instance.GetVehicleById("truck_mack#1")!;
        var parked = tractor.Position;
        tractor.Get<CarEnterExit>()!.EnterCar();
        stage.Hold(Key.W, 4);
        Assert.True(Vector3.Distance(parked, tractor.Position) > 3);
    }

    /// <summary>With the sheet open. Ends when the game has given the purchase up.</summary>
    private static void Meet(Stage stage, Trouble trouble)
    {
        stage.Run(0.3);
        Assert.True(stage.Sees(Loc.Get("store_practice_note")));
        Practice.Refusal = trouble == Trouble.Refusal ? PurchaseFailure.PaymentDeclined : null;
        Practice.DelaySeconds = trouble == Trouble.Silence ? 1000 : 0;
        stage.Press(trouble == Trouble.Cancel ? Key.GamepadEast : Key.GamepadSouth);
        if (trouble == Trouble.Silence)
        {
            stage.Run(88);
            Assert.True(Store.IsProcessing);
        }
        stage.RunUntil(() => !Store.IsProcessing, within: 2);
        (Practice.Refusal, Practice.DelaySeconds) = (null, 0);
        stage.Run(0.3);
    }

    /// <summary>An order that was paid in the silence is delivered without another question.</summary>
    private static void OrderAgain(Stage stage, Trouble trouble, Action order)
    {
        order();
        stage.Run(0.3);
        if (trouble != Trouble.Silence)
            stage.PressAll(Key.GamepadSouth);
    }
}
