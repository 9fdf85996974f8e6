using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The first loop, from the rig to the terminal, without ever taking up another device.</summary>
public class OneDeviceTests
{
    private static readonly Vector2 RigStop = new(993, 380),
        RefineryStop = new(764.4f, 487.3f);

    private static Node Truck => CarEnterExit.All[0].Node;
    private static PlayerCarry Hands => PlayerInteraction.Local!.Carry!;

    [Fact]
    public void The_first_barrel_is_sold_by_gamepad_alone()
    {
        using var stage = Stage.NewGame();
        stage.TravelByGamepad();
        stage.Hold(InputAxis.GamepadRightX, 1, 0.1f);
        SellABarrel(
            stage,
            act: () => stage.Press(Key.GamepadWest),
            choose: name => ChooseByCross(stage, name),
            close: () => stage.Press(Key.GamepadEast)
        );
    }

    [Fact]
    public void The_first_barrel_is_sold_by_touch_alone()
    {
        using var stage = Stage.NewGame();
        stage.TravelByTouch();
        SellABarrel(
            stage,
            act: () => stage.Touch(stage.Sees("Interact") ? "Interact" : "InteractItem"),
            choose: name => stage.Touch(name),
            close: () => stage.Touch("Close")
        );
    }

    private static void SellABarrel(Stage stage, Action act, Action<string> choose, Action close)
    {
        var changes = 0;
        Input.DeviceChanged.Join(_ => changes++);

        stage.GetIn(Truck);
        stage.DriveTo(RigStop.X, RigStop.Y);
        stage.GetOut();
        FirstBarrelTests.WalkNear(stage, Scenes.FindNamed("ControlPost")!, 1.3f);
        act();
        stage.Run(0.5);
        choose("StartStop");
        close();
        stage.Run(0.5);
        Assert.Null(Modal.Topmost);

        stage.RunUntil(static () => OilRigController.All[0].IsWaitingForRoom, within: 200);
        stage.RunFrames(2);
        Assert.True(stage.Sees(Loc.Get("build_storage_full")));
        FirstBarrelTests.WalkNear(stage, Scenes.FindAll<OilBarrel>().First(static b => b.SourceRig is not null).Node, 1);
        act();
        stage.RunUntil(static () => Hands.HasBarrel, within: 2);
        var tailgate = Truck.ToWorld(new(0, 0, -3.4f));
        stage.WalkTo(tailgate.X, tailgate.Z);
        act();
        stage.RunUntil(static () => !Hands.HasBarrel, within: 2);

        stage.GetIn(Truck);
        Assert.True(stage.Sees($"1 / {Truck.GetInChildren<VehicleCargo>()!.Capacity}"));
        stage.DriveTo(RefineryStop.X, RefineryStop.Y);
        var earned = PlayerWallet.Instance!.Money + OilPriceManager.Instance!.GetCurrentPricePerUnit();
        act();
        stage.Run(0.5);
        choose("Sell");
        stage.RunUntil(static () => Modal.Topmost is null, within: 10);
        Assert.Equal((earned, 0), (PlayerWallet.Instance.Money, changes));
    }

    /// <summary>Presses the cross toward the button until it is the selected one.</summary>
    private static void ChooseByCross(Stage stage, string name)
    {
        var goal = Interface.FindVisible(name)!;
        for (var presses = 0; Interface.Selected?.Node != goal.Node; presses++)
        {
            Assert.True(presses < 12, $"The cross doesn't reach {name}; it stays on {Interface.Selected?.Node.Name}.");
            var way = goal.ScreenArea.Centre - (Interface.Selected?.Node.Rect.ScreenArea.Centre ?? default);
            var sideways = way.X > 0 ? Key.GamepadRight : Key.GamepadLeft;
            var upOrDown = way.Y > 0 ? Key.GamepadUp : Key.GamepadDown;
            stage.Press(MathF.Abs(way.X) > MathF.Abs(way.Y) ? sideways : upOrDown);
        }
        stage.Press(Key.GamepadSouth);
    }
}
