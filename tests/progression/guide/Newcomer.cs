/*
 * Plays the guide as a player would, taking the next move from the marker, the key caps and the
 * highlighted selection. A test makes a player through With and then calls PlayUntil or DoNext.
 * DoNext waits out a cutscene and picks one of three branches: DoStep until the core steps are
 * done, ChooseFirstMission while the invite is pending, and DoDayOne after that. One turn may do
 * only part of a step, such as getting out of the car; the next turn looks at the game afresh,
 * because no progress is kept here.
 */
using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.FtueManager.Step;
using Task = Quarnby.FtueMissionGuide.Stage;

namespace Quarnby.Tests;

/// <summary>Plays the guide with one device. He follows the marker, the key caps beside the task, and in windows the highlights.</summary>
internal sealed class Newcomer(Stage stage, Hands hands)
{
    public static FtueManager.Step Step => FtueManager.Instance!.CurrentStep;
    public static Task DayOne => FtueMissionGuide.Instance!.CurrentStage;
    public static Node Vehicle => GarageManager.Instance!.ActiveVehicle!;

    private static Node Player => FtueManager.Instance!.Player!;
    /// <summary>
    /// Throws instead of giving null, so a move that needs the marker stops the test at once, even
    /// inside a wait such as the one in LoadBarrel.
    /// </summary>
    private static Node Target =>
        FtueTargetMarker.Instance!.GetCurrentTarget() ?? throw new StageException("The marker points at nothing.");
    /// <summary>
    /// True in whichever car he sits, so GetIn returns at once even if that car isn't the one asked
    /// for.
    /// </summary>
    private static bool IsDriving => CarEnterExit.CurrentDrivenCar is not null;
    private static bool Carries => FtueManager.Instance!.CarriesBarrel;

    private bool HasGamepad => hands == Hands.Gamepad;
    private Key Yes => HasGamepad ? Key.GamepadSouth : Key.Enter;

    /// <summary>
    /// The stage is switched to the device first, so that its own travelling and the keys pressed
    /// here belong to the same hands.
    /// </summary>
    public static Newcomer With(Stage stage, Hands hands)
    {
        if (hands == Hands.Gamepad)
            stage.TravelByGamepad();
        else
            stage.TravelByKeyboard();
        return new(stage, hands);
    }

    /// <summary>
    /// Takes turns until the step is at or past the goal in the enum's order, and does nothing if
    /// it is there already. The check comes before the move, so 30 turns may be played and a 31st
    /// fails.
    /// </summary>
    public void PlayUntil(FtueManager.Step goal)
    {
        for (var turns = 0; Step < goal; turns++)
        {
            Assert.True(turns < 30, $"Stuck at {Step}.");
            DoNext();
        }
    }

    /// <summary>The next thing that the guide asks for, which need not end its step.</summary>
    public void DoNext()
    {
        stage.RunUntil(static () => !FtueCutscene.Instance!.IsPlaying);
        stage.Run(0.6);
        if (Step != Done)
            DoStep();
        else if (MissionHudWidget.IsInvitePending)
            ChooseFirstMission();
        else
            DoDayOne();
    }

    public void GetIn(Node vehicle)
    {
        if (IsDriving)
            return;
        // The point is in the vehicle's own axes, so it stays at the same side of the vehicle
        // however that is turned.
        stage.WalkAroundVehicleTo(vehicle.ToWorld(new(-1.8f, 0, 0.4f)));
        stage.GetIn(vehicle);
        stage.RunUntil(static () => !FtueCutscene.Instance!.IsPlaying);
    }

    /// <summary>
    /// Presses a key only if a strip shows it: the text on the cap is looked up first and then
    /// traced back to a key, so a missing or wrong cap fails the test.
    /// </summary>
    public void PressShown(string textKey)
    {
        stage.Run(0.5);
        var cap = CapOf(textKey);
        Assert.True(cap is not null, $"No key is shown for {textKey} at {Step}, {DayOne}.");
        // GamepadSouth splits the enum into keyboard keys below it and gamepad buttons from it on,
        // and only the half of his device is searched. Single throws if no key or more than one
        // there bears the cap's name.
        stage.PressAll(Enum.GetValues<Key>().Single(key => key >= Key.GamepadSouth == HasGamepad && KeyNames.Of(key) == cap));
    }

    /// <summary>
    /// With no match the default hint gives a null cap, which DoStep reads as not on offer. Two
    /// matching hints make SingleOrDefault throw.
    /// </summary>
    private static string? CapOf(string textKey) =>
        Scenes.FindAll<FtueKeyStripUI>().SelectMany(static strip => strip.Shown).SingleOrDefault(hint => hint.TextKey == textKey).Cap;

    /// <summary>
    /// An open window of any kind counts as the panel, so calling this again does nothing.
    /// </summary>
    public void OpenRigPanel()
    {
        if (Modal.Topmost is not null)
            return;
        FirstBarrelTests.WalkNear(stage, Scenes.FindNamed("ControlPost")!, 1.3f);
        UseAction();
    }

    private void DoStep()
    {
        // The order of the cases matters: getting out comes before the rig panel, and the panel
        // before its buttons. If he sits in the car at StartRig, one turn gets him out, the next
        // opens the panel and the third presses the highlight.
        switch (Step)
        {
            case Intro or Handoff:
                stage.RunUntil(() => stage.Sees(Step == Intro ? "IntroStart" : "Continue"));
                stage.PressAll(Yes);
                break;
            case WalkToPoint:
                FirstBarrelTests.WalkNear(stage, Target, 4.2f);
                break;
            case >= OpenRig and <= LoadBarrels when IsDriving:
                PressShown("ftue_keys_get_out");
                break;
            case >= OpenRig and <= StartRig when Modal.Topmost is null:
                OpenRigPanel();
                break;
            case BuyRigFuel or StartRig:
                PressHighlighted();
                break;
            case WaitBarrel:
                stage.RunUntil(static () => Step != WaitBarrel, within: 10);
                break;
            case LoadBarrels:
                LoadBarrel();
                break;
            // Catches the remaining steps while he is on foot. A refuel or sell key on a strip
            // means that the offer is already in reach, so he then stays out of the vehicle.
            case var _ when !IsDriving && CapOf("ftue_keys_refuel") is null && CapOf("interact_sell_oil") is null:
                stage.WalkAroundVehicleTo(Vehicle.ToWorld(new(-1.8f, 0, 0.4f)));
                PressShown("hud_enter_car");
                break;
            case Refuel:
                PressShown("ftue_keys_refuel");
                PressHighlighted();
                // Waiting for the change keeps the next turn from taking the same offer again.
                stage.RunUntil(static () => Step != Refuel);
                break;
            case Sell:
                PressShown("interact_sell_oil");
                PressHighlighted();
                stage.RunUntil(static () => Step != Sell);
                break;
            default:
                DriveToMarker();
                break;
        }
    }

    private void DoDayOne()
    {
        switch (DayOne)
        {
            case Task.BuyTruck:
                GoAndUse(Target.Position);
                PressHighlighted();
                stage.RunUntil(() => stage.Sees("Continue"));
                stage.PressAll(Yes);
                break;
            case Task.EnterTruck:
                GetIn(Target);
                break;
            case Task.RegisterCompany:
                GoAndUse(Target.Position);
                // On a keyboard he types a name and confirms it, while on a gamepad the
                // highlighted button is enough to get through the window.
                if (HasGamepad)
                    PressHighlighted();
                else
                {
                    stage.Type("Steppe Oil");
                    stage.PressAll(Yes);
                }
                stage.RunUntil(static () => Modal.Topmost is null);
                break;
            case Task.BuildOffice:
                GoAndUse(Target.Position);
                PressHighlighted();
                stage.RunUntil(static () => DayOne != Task.BuildOffice, within: 65);
                break;
            // The phone is opened in one turn, and later turns press one highlight each, so a
            // single hire may take several turns.
            case Task.HireLandman or Task.HireDriver or Task.AssignDriver or Task.SendDelivery when Modal.Topmost is null:
                PressShown("ftue_keys_phone");
                break;
            case Task.HireLandman or Task.HireDriver or Task.AssignDriver or Task.SendDelivery:
                PressHighlighted();
                break;
            case Task.WaitDelivery:
                stage.RunUntil(static () => DayOne != Task.WaitDelivery, within: 25);
                break;
            case Task.TakeContract:
                DriveNear(Target.Position);
                UseAction();
                PressHighlighted();
                break;
            // The three cases go from far to near: beyond 30 from the rig he drives there, then a
            // rig that needs it is restarted, and only then is a barrel fetched. The distance is
            // the vehicle's, not his own.
            case Task.GatherCargo when Maths.FlatDistance(Vehicle.Position, FtueManager.Instance!.RigPoint!.Position) > 30:
                GetIn(Vehicle);
                stage.DriveTo(FtueManager.Instance!.RigPoint!.Position.X, FtueManager.Instance.RigPoint.Position.Z);
                stage.GetOut();
                break;
            case Task.GatherCargo when FtueManager.Instance!.NeedsRigRestart:
                FirstBarrelTests.WalkNear(stage, Scenes.FindNamed("ControlPost")!, 1.3f);
                PressShown("ftue_keys_restart_rig");
                // Two highlights are pressed in a row, and the selection is checked anew before
                // the second.
                PressHighlighted();
                PressHighlighted();
                stage.PressAll(hands.Back);
                break;
            case Task.GatherCargo:
                LoadBarrel();
                break;
            case Task.DeliverContract:
                DriveNear(Target.Position);
                stage.Run(0.5);
                stage.PressAll(HasGamepad ? Key.GamepadEast : Key.G);
                break;
            default:
                throw new StageException($"Nothing to do at {DayOne}.");
        }
    }

    /// <summary>
    /// Ends with no window open, because the day-one cases take a null Modal.Topmost as the sign to
    /// open the phone.
    /// </summary>
    private void ChooseFirstMission()
    {
        if (HasGamepad)
        {
            stage.PressAll(Key.GamepadStart);
            PressHighlighted();
        }
        else
            stage.PressAll(Key.J);
        stage.PressAll(Yes);
        while (Modal.Topmost is not null)
            stage.PressAll(hands.Back);
    }

    /// <summary>
    /// Nothing selected, no pulse on the selected control and a hidden pulse all fail the pattern,
    /// so the test stops when the selection doesn't sit on the highlight.
    /// </summary>
    private void PressHighlighted()
    {
        stage.Run(0.6);
        Assert.True(
            Interface.Selected?.Get<FtuePulse>() is { IsShowing: true },
            $"The selection isn't on a highlight at {Step}, {DayOne}."
        );
        stage.PressAll(Yes);
    }

    private void LoadBarrel()
    {
        if (!Carries)
        {
            // The marker may point at something else until a barrel is ready, but it must point at
            // something, since Target throws on null.
            stage.RunUntil(static () => Target.Get<OilBarrel>() is not null);
            stage.ClearVehicleOnWayTo(Target.Position);
            FirstBarrelTests.WalkNear(stage, Target, 1);
            PressShown("ftue_keys_take");
        }
        // A larger hold needs a standing place farther along the vehicle's minus Z: a capacity of
        // 4 gives -3.4, and 5 gives -4.
        stage.WalkAroundVehicleTo(Vehicle.ToWorld(new(0, 0, Vehicle.GetInChildren<VehicleCargo>()!.Capacity > 4 ? -4 : -3.4f)));
        PressShown("ftue_keys_load");
        Assert.False(Carries);
    }

    /// <summary>The pumps are passed lengthwise, and the rig's yard is entered and left across the road, as the route shows.</summary>
    private void DriveToMarker()
    {
        // The goal is read once before he sets off, so a marker that moves on the way doesn't
        // change it.
        var goal = Target.Position - (Step == ToFuelStation ? new(0, 0, 2) : Vector3.Zero);
        (float X, float Z)[] via = Step switch
        {
            ToFuelStation => [(1200, 355), (1180, 366)],
            ToRig => [(1149, 362), (1008, 384), (993, 374)],
            _ => [],
        };
        LeaveRigYardForTown();
        foreach (var (x, z) in via)
            stage.DriveTo(x, z);
        stage.DriveTo(goal.X, goal.Z);
    }

    /// <summary>
    /// Does nothing beyond 10 from the rig point. Nearer than that, the vehicle backs off until it
    /// is more than 20 away and then passes two fixed points, so callers can go on to any goal from
    /// there.
    /// </summary>
    private void LeaveRigYardForTown()
    {
        var yard = FtueManager.Instance!.RigPoint!.Position;
        if (Maths.FlatDistance(Vehicle.Position, yard) > 10)
            return;
        Reverse(true);
        stage.RunUntil(() => Maths.FlatDistance(Vehicle.Position, yard) > 20);
        Reverse(false);
        stage.DriveTo(974, 387);
        stage.DriveTo(955, 394);

        // The input is fed as a held state, so it has to be let go before the drive forward
        // begins.
        void Reverse(bool isHeld)
        {
            if (HasGamepad)
                Input.FeedAxis(InputAxis.GamepadLeftTrigger, isHeld ? 1 : 0);
            else
                Input.FeedKey(Key.S, isHeld);
        }
    }

    /// <summary>
    /// Drives to the stop of the place nearest to the goal, not to the goal itself. MinBy gives
    /// null for an empty list of classes, so the map must have a place.
    /// </summary>
    private void DriveNear(Vector3 goal)
    {
        GetIn(Vehicle);
        LeaveRigYardForTown();
        var stop = WorldMap.Plan.Places.MinBy(place => Maths.FlatDistance(place.Position, goal))!.Stop.Position;
        stage.DriveTo(stop.X, stop.Z);
    }

    /// <summary>
    /// He drives only if the goal is more than 30 away and walks the rest, so a goal at 25 is
    /// reached on foot even if he began in the car.
    /// </summary>
    private void GoAndUse(Vector3 goal)
    {
        if (Maths.FlatDistance(Player.Position, goal) > 30)
            DriveNear(goal);
        if (IsDriving)
            stage.GetOut();
        stage.WalkAroundVehicleTo(goal);
        UseAction();
    }

    /// <summary>
    /// The run before the press gives the offer time to appear, and the one after it lets the
    /// window open before the assertion looks for it.
    /// </summary>
    private void UseAction()
    {
        stage.Run(0.5);
        stage.PressAll(HasGamepad ? Key.GamepadWest : Key.E);
        stage.Run(0.4);
        Assert.NotNull(Modal.Topmost);
    }
}
