/*
 * Checks single rules of the guide that playing it through would not pin down: how old saves are
 * mapped, what is tracked, and how hints, camera shots, subtitles and hidden HUD groups behave.
 * Most tests open their own stage and dispose of it at the end; the mapping needs no game, and the
 * last test builds only a small scene. They set up one situation directly and read the result from
 * the guide's singletons.
 */
using Quarnby.Staging;
using static Quarnby.FtueManager.Step;

namespace Quarnby.Tests;

public sealed class GuideRulesTests
{
    private static FtueManager Guide => FtueManager.Instance!;
    private static FtueSubtitles Subtitles => FtueSubtitles.Instance!;

    /// <summary>
    /// Each row lists the new numbers for the old steps -1 to 15, seventeen in all. With version 5,
    /// old step -1 becomes 14 and old step 2 becomes 3.
    /// </summary>
    [Theory]
    [InlineData(5, "14 2 2 3 4 5 6 10 11 12 13 14 14 14 14 14 14")]
    [InlineData(4, "2 2 2 2 3 4 5 5 5 6 6 6 10 10 11 12 14")]
    [InlineData(0, "2 2 2 2 3 4 5 5 6 6 6 10 10 11 12 14 14")]
    public void Steps_of_older_guides_from_minus_one_on(int version, string steps) =>
        Assert.Equal(steps, string.Join(' ', Enumerable.Range(-1, 17).Select(old => (int)FtueManager.MapLegacyStep(old, version))));

    /// <summary>
    /// In the first row 900 earned is enough to count as done, though the guide was never
    /// completed; in the second the completed flag is, and only that one is legacy.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 900, false)]
    [InlineData(true, 4, 0, true)]
    public void A_save_from_before_does_not_fall_back_into_the_guide(bool completed, int version, int earned, bool isLegacy)
    {
        using var stage = Stage.AtIntro();
        SaveManager.Instance!.Save();
        var data = SaveManager.Instance.CurrentData!;
        (data.ftueCompleted, data.ftueVersion, data.lifetimeEarnedMoney) = (completed, version, earned);
        // The file is rewritten right before the kill, so the next start loads the altered values.
        File.WriteAllText(SaveManager.Instance.SaveFilePath, SaveEnvelope.Wrap(RecordJson.Write(data)));
        stage.Kill();
        Assert.Equal((Done, isLegacy, false), (Guide.CurrentStep, Guide.IsLegacyCompletion, Input.IsHeldBack));

        var money = PlayerWallet.Instance!.Money;
        MissionManager.Instance!.DebugCompleteMission(FtueMissionGuide.M1Truck);
        stage.RunFrames(3);
        // A legacy completion gets no reward for the first mission, while the other save is still
        // paid the full amount.
        Assert.Equal(isLegacy ? money : money + Guide.Cfg.ftueCompletionRewardMoney, PlayerWallet.Instance.Money);
    }

    [Fact]
    public void The_funnel_names_steps_that_were_passed_over_and_counts_each_once()
    {
        using var stage = Stage.AtIntro();
        // He sits in the car before the intro ends, so the steps for walking and getting in are
        // passed over.
        CarEnterExit.All[0].EnterCar();
        stage.PressAll(Key.Enter);
        Guide.Advance(WalkToPoint);
        Guide.SkipAll();
        stage.Run(2);
        string[] events = ["ftue_01_walk", "ftue_02_to_car", "ftue_03_to_fuel"];
        // SelectMany joins the values of all three events, so one sent twice would lengthen the
        // list and fail. The first two are marked as passed automatically, the third is not.
        Assert.Equal(["1", "1", "0"], events.SelectMany(static name => Tracked.Values(name, "auto")));
        Assert.Equal(["1"], Tracked.Values("tutorial_complete", "skipped"));
        Assert.Single(Tracked.Events("ftue_00_intro"));
    }

    [Fact]
    public void The_key_for_the_door_is_named_only_where_it_opens()
    {
        using var stage = Stage.AtIntro();
        var newcomer = Newcomer.With(stage, Hands.Keyboard);
        newcomer.PlayUntil(ToCar);
        // Waits for the shot to end, so that a missing hint is due to the distance from the door
        // and not to the camera.
        stage.RunUntil(static () => !FtueCutscene.Instance!.IsPlaying);
        stage.Run(0.6);
        Assert.DoesNotContain(FtueKeys.For(ToCar), static hint => hint.TextKey == "hud_enter_car");
        newcomer.PlayUntil(ToFuelStation);
        Assert.True(CarEnterExit.All[0].IsInCar());
    }

    [Fact]
    public void A_shot_holds_the_driver_and_gives_picture_brake_and_hud_back()
    {
        using var stage = Stage.AtIntro();
        stage.PressAll(Key.Enter);
        var (car, hud) = (CarEnterExit.All[0], Guide.Popup!.canvasGroupsToHide[0]);
        car.EnterCar();
        stage.RunUntil(static () => FtueCutscene.Instance!.IsPlaying && Guide.CurrentStep == ToFuelStation);
        // Neither key may work during the shot: he is still in the car, and no window has opened.
        stage.PressAll(Key.F, Key.Escape);
        Assert.Equal((true, true, 0, "MainCamera"), (car.IsInCar(), car.IsExternalBrakeHeld, hud.Alpha, Camera.Main!.Node.Tag));
        Assert.Equal(("FuelStationWide", null), (VirtualCamera.Shown!.Node.Name, Modal.Topmost));
        stage.Run(3.2);
        Assert.Equal((false, 1, ""), (car.IsExternalBrakeHeld, hud.Alpha, Camera.Main!.Node.Tag));
    }

    [Fact]
    public void Lines_last_as_long_as_they_take_to_read_and_each_end_is_heard_once()
    {
        using var stage = Stage.NewGame();
        List<string> ended = [];
        Subtitles.SayText("a", "Short.", () => ended.Add("a"));
        Subtitles.SayText("b", new('字', 20), () => ended.Add("b"));
        // Blocking hides the bar but doesn't hold up the queue: after 3.6 seconds the first line
        // has given way to the second.
        Subtitles.SetBlocked(true);
        stage.Run(3.6);
        Assert.Equal(("b", false), (Subtitles.CurrentLineId, stage.Sees("SubtitleBar")));
        stage.Run(0.3);
        FtueSubtitles.StopAll();
        Assert.Equal(["a", "b"], ended);
    }

    [Fact]
    public void A_group_comes_back_as_it_was_when_its_last_owner_lets_go()
    {
        using var run = new Run(withGame: true);
        // 0.8 and false differ from full alpha and catching taps, so a release that merely set
        // defaults would be noticed.
        var group = run.Scene.Add("Group").Add<AlphaGroup>(static g => (g.Alpha, g.CatchesTaps) = (0.8f, false));
        FtueHudHide.Hide(group, FtueHudHide.OwnerSubtitles, 1);
        FtueHudHide.Hide(group, FtueHudHide.OwnerPopup, 0);
        // The popup still holds the group, so letting go of one owner must leave it hidden.
        FtueHudHide.Release(group, FtueHudHide.OwnerSubtitles, 0);
        Assert.Equal((0, false), (group.Alpha, group.IsInteractable));
        FtueHudHide.Release(group, FtueHudHide.OwnerPopup, 0);
        Assert.Equal((0.8f, true, false), (group.Alpha, group.IsInteractable, group.CatchesTaps));
    }
}
