using Quarnby.Staging;
using static Quarnby.Tests.FlatPlay;
using static Quarnby.Tests.FurniturePlay;

namespace Quarnby.Tests;

/// <summary>Living in one's own flat.</summary>
public sealed class HomeTests
{
    private static ApartmentInteriorLoader Loader => ApartmentInteriorLoader.Instance!;
    private static Node Player => LocalPlayerRig.PlayerTransform!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void From_the_intercom_to_a_night_in_a_bought_bed_that_outlasts_a_kill(bool byGamepad)
    {
        using var stage = ReadyToBuy();
        var (bed, use) = (Item("single_bed"), byGamepad ? Key.GamepadWest : Key.E);
        Wallet.SetMoney(Price + bed.moneyPrice);
        if (byGamepad)
            stage.TravelByGamepad();
        stage.WalkToIntercom();
        stage.PressAll(use);
        Choose("TabBuy", Key.GamepadRightShoulder);
        foreach (var name in (string[])["Floor2", "Unit14", "BuyButton", "BuyButton", "Enter"])
            Choose(name);
        stage.RunUntil(static () => ApartmentSession.IsOwner && !Loader.IsBusy, within: 1.5);

        stage.Furnish(byGamepad ? Key.GamepadUp : Key.B);
        Choose("Tab1", Key.GamepadRightShoulder);
        if (byGamepad)
            stage.PressAll(Key.GamepadRight, Key.GamepadSouth, Key.GamepadSouth);
        else
        {
            stage.Tap(bed.DisplayName);
            stage.Click(PixelOf(9, 5));
        }
        Choose("Done", Key.GamepadStart);
        stage.Run(2);

        foreach (var x in (int[])[2, 7])
            stage.WalkTo(Decor.Grids[0].CellToWorld(x, 5).X, Decor.Grids[0].CellToWorld(x, 5).Z);
        stage.Run(0.3);
        stage.PressAll(use);
        Choose("GoToSleep", Key.GamepadSouth);
        stage.WakeUp();
        stage.Kill();
        Assert.Equal((14, RestedSource.Apartment), (Flats.Unit, RestedBuffManager.Instance!.Source));
        Assert.Equal((1, bed.moneyPrice), (FurnitureDecor.CountItems(Section.decor), Section.furnitureValueCached));
        Assert.InRange(Money, 0, bed.moneyPrice - 1);
        Assert.InRange(Vector3.Distance(Player.Position, ApartmentBuildingZone.FindByBuildingId("b1")!.ExitSpawn.Position), 0, 0.5f);

        void Choose(string name, Key? padKey = null)
        {
            stage.Run(0.3);
            if (byGamepad && padKey is null)
                stage.SelectByGamepad(Scenes.Find<Control>(fits: control => control.Node.Name == name)!);
            if (byGamepad)
                stage.Press(padKey ?? Key.GamepadSouth);
            else
                stage.Tap(name);
            stage.Run(0.3);
        }
    }

    [Fact]
    public void Who_sells_his_flat_from_inside_is_led_out_and_has_his_furniture_once()
    {
        using var stage = AsOwner();
        stage.GoHome();
        Put("cot", 9, 4);
        stage.Run(1);
        Assert.True(Flats.TrySell());
        stage.RunUntil(static () => !Loader.IsInside && !Loader.IsBusy, within: 2);
        Assert.Equal(("", "201:1;"), (Section.decor, Section.furnitureOwned));
        Assert.False(stage.ServerHas($"apartmentDecor/{ApartmentService.MyUid}"));
    }

    [Theory]
    [InlineData(-0.25f)]
    [InlineData(0.25f)]
    public void The_camera_keeps_its_distance_through_a_doorway(float offMiddle)
    {
        using var stage = Stage.NewGame();
        stage.MoveIn();
        Loader.TeleportPlayer(Decor.Interior!.Node.ToWorld(new(4.25f + offMiddle, 0.02f, 3)), Quaternion.Identity);
        for (var step = 0; step < 6; step++)
        {
            stage.Hold(Key.W, 0.2f);
            Assert.InRange(Maths.FlatDistance(Camera.Main!.Node.Position, Player.Position), 2, 4);
        }
        Assert.True(Decor.Interior.Node.ToLocal(Player.Position).Z > 5);
    }
}
