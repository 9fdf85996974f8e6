/*
 * Tests duels for a stake between linked games: the fight itself, its camera and input, and above
 * all that the money adds up. MeetVera places both players with 3000 each, Challenge agrees on
 * 1000, and each side pays its stake before the fight starts. Two stakes therefore leave 2000 and
 * 2000, and a finished duel 4000 and 2000; a duel that never starts must give 3000 back to both.
 * Faults on the link and kills disturb this course, and scripted players forge its messages.
 */
using Quarnby.Staging;
using static Quarnby.FistFightManager;
using static Quarnby.Staging.DuelTrial;

namespace Quarnby.Tests;

public sealed class DuelTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame(online: true).InRoom();

    private static FistFightManager Fights => FistFightManager.Instance!;
    private static int Money => PlayerWallet.Instance!.Money;
    private static Node Player => LocalPlayerRig.PlayerTransform!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Two_players_fight_for_a_stake_by_mouse_and_gamepad_and_the_loser_falls_and_gets_up()
    {
        var vera = MeetVera();
        var (third, actor) = (_stage.Meet("Third"), vera.ActorNumber);
        // The third game only watches, so that the fall can be checked from a bystander's view.
        third.Do(static () => StandReady(12, 0));
        FaceVera(actor);
        var earned = PlayerWallet.Instance!.LifetimeEarned;
        _stage.Press(Key.X);
        Assert.Equal(500, FistFightDialogUI.Instance!.SelectedStake);
        _stage.Press(Key.Digit3);
        _stage.Press(Key.Digit4);
        // The fourth stake is beyond 3000, so it is refused and the third, 1000, stays selected
        // for Enter.
        Assert.True(_stage.Sees(Loc.Get("ff_err_no_money")));
        _stage.Press(Key.Enter);
        vera.Do(static stage => stage.OpenApp("Strip ff_strip_accept", byGamepad: true));
        _stage.RunUntil(static () => FistFighter.Local is { CanAct: true });
        Assert.Equal((2000, 2000), (Money, vera.Ask(static () => Money)));
        // Both games must agree on where the fighters stand, which is one unit apart.
        Assert.Equal(1, Vector3.Distance(Player.Position, vera.Ask(static () => Player.Position)), 0.05f);

        vera.Do(static () => Input.FeedKey(Key.GamepadLeftShoulder, down: true));
        Punch();
        // Vera holds her guard, so the punch costs her only 3.15 of 100.
        Assert.Equal(96.85f, Fights.OpponentHp, 0.01f);
        vera.Do(static () => Input.FeedKey(Key.GamepadLeftShoulder, down: false));
        vera.Do(static stage => stage.Press(Key.GamepadSouth));
        Punch();
        // She dodges this one, so her health stays where the guarded punch left it.
        Assert.Equal(96.85f, Fights.OpponentHp, 0.01f);
        _stage.Run(0.4);
        _stage.Press(Key.Space);
        vera.Do(static stage => stage.Hold(Key.GamepadWest, 0.9f));
        Input.FeedKey(Key.MouseRight, down: true);
        vera.Do(static stage => stage.Hold(Key.GamepadWest, 0.4f));
        Input.FeedKey(Key.MouseRight, down: false);
        // Her two attacks meet a dodge and then a raised guard. Together they may cost 1 to 4
        // points, so something does get through.
        Assert.InRange(FistFighter.Local!.Hp, 96, 99);
        // The limit of twelve makes a duel that never ends fail below instead of looping forever.
        for (var i = 0; i < 12 && Fights.IsFighting; i++)
            Punch();

        Assert.True(_stage.Sees(Loc.Get("ff_result_win_money", 2000)));
        // The pot is 2000, but half of it is the winner's own stake, so only 1000 counts as
        // earned.
        Assert.Equal(earned + 1000, PlayerWallet.Instance.LifetimeEarned);
        _stage.Run(1.8);
        // The same fall is seen in three ways: Vera's own figure, her ghost here and her ghost in
        // the third game.
        Assert.All(HeadHeights(), static height => Assert.InRange(height, 0, 0.5f));
        vera.Do(static stage => stage.RunUntil(static () => !FistFighter.Local!.IsLocked));
        _stage.Run(0.5);
        Assert.All(HeadHeights(), static height => Assert.InRange(height, 1.2f, 1.8f));
        Assert.Equal(2, vera.Ask(static () => Player.Get<ThirdPersonController>()!.MoveSpeed));
        Assert.Equal(WalkingView.Find(Player), VirtualCamera.Shown);
        _stage.Kill();
        vera.Do(static stage => stage.Kill());
        // The kills come before this check, so the result must already have been saved on both
        // sides.
        Assert.Equal((4000, 2000), (Money, vera.Ask(static () => Money)));

        float[] HeadHeights() =>
            [vera.Ask(static () => HeadHeight(Player.Get<Animator>()!)), GhostsHead(actor), third.Ask(() => GhostsHead(actor))];
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Neither_dog_nor_friend_hides_the_duel_where_the_camera_would_stand(bool isDog)
    {
        var vera = MeetVera();
        if (isDog)
        {
            PetManager.Instance!.LoadFromSave(new() { ownedPetIds = ["dog_husky"] });
            PetManager.Instance.SetActivePet("dog_husky");
        }
        _stage.Run(1);
        FaceVera(vera.ActorNumber);
        var toCamera = Maths.Yaw(Player.Get<ThirdPersonController>()!.CameraYaw + 122);
        // Two units from the player, in the direction where the duel camera would otherwise stand.
        var watcher = Player.Position + Vector3.Transform(new(0, 0, 2), toCamera);
        if (isDog)
            PetManager.Instance!.ActivePet!.Node.Position = watcher;
        else
            _stage.MeetScripted("Eve", watcher);
        Challenge(vera);
        _stage.RunUntil(static () => FistFighter.Local is { CanAct: true });
        _stage.Run(0.5);
        var eye = Camera.Main!.Node.Position;
        // The eye must end up nearer to the player than to the watcher; beside the watcher, its
        // view would be blocked.
        Assert.True(Maths.FlatDistance(eye, watcher) > Maths.FlatDistance(eye, Player.Position));
    }

    [Fact]
    public void A_gamepad_challenges_Y_accepts_and_a_held_key_gives_up()
    {
        var vera = MeetVera();
        FaceVera(vera.ActorNumber);
        ChallengeByGamepad();
        vera.Do(static stage => stage.Press(Key.N));
        _stage.RunUntil(() => _stage.Sees(Loc.Get("ff_toast_declined", "Vera")), within: 4);

        ChallengeByGamepad();
        // The phone is open when Vera accepts, so the start of the duel has to close it.
        _stage.Press(Key.GamepadStart);
        vera.Do(static stage => stage.Press(Key.Y));
        _stage.Run(0.5);
        Assert.Null(Modal.Topmost);
        // Keys that open windows at other times must do nothing during the duel.
        foreach (var opener in (Key[])[Key.J, Key.F1, Key.Escape, Key.Tab, Key.I])
        {
            _stage.Press(opener);
            Assert.Null(Modal.Topmost);
        }
        // Holding for 0.8 s is too short to give up and 1.1 s is enough. The stake was left at the
        // preset 500, hence 2500 and 3500 afterwards.
        _stage.Hold(Key.GamepadDown, 0.8f);
        Assert.True(Fights.IsFighting);
        _stage.Hold(Key.GamepadDown, 1.1f);
        Assert.Equal((2500, 3500), (Money, vera.Ask(static () => Money)));
        _stage.Press(Key.GamepadStart);
        Assert.True(PhonePanelUI.Instance!.IsOpen);

        void ChallengeByGamepad()
        {
            _stage.Run(0.3);
            _stage.Press(Key.GamepadRightStick);
            _stage.Press(Key.GamepadSouth);
        }
    }

    [Fact]
    public void Stakes_come_back_when_the_start_is_late_or_a_game_ends_before_it_and_have_one_winner_when_both_give_up()
    {
        var vera = MeetVera();
        Challenge(vera);
        // The link is held back for so long that the start comes too late, and both stakes must
        // return.
        ServerLink.Faults.Hold(frames: 330);
        _stage.Run(7);
        AssertNobodyPaid();

        Challenge(vera);
        // Vera's incoming messages are held, so she has paid but does not hear of the start.
        vera.Do(static () => ServerLink.Faults.Hold(frames: 100, outgoing: false));
        _stage.Run(0.3);
        Assert.Equal((2000, 2000), (Money, vera.Ask(static () => Money)));
        // Saves while her stake is out. After the kill the 1000 can only return if the open stake
        // was saved along with her money.
        vera.Do(static () => SaveManager.Instance!.QuickSave());
        vera.Do(static stage => stage.Kill());
        AssertNobodyPaid();

        _stage.AwaitRoomWith(vera);
        vera.Do(static () => StandReady(2, 3000));
        _stage.Run(0.5);
        Challenge(vera);
        _stage.Run(0.3);
        // Each side gives up before it hears of the other. Either may win, so the sums are sorted
        // before comparing, but there must be exactly one winner.
        Fights.Forfeit();
        vera.Do(static () => Fights.Forfeit());
        _stage.Run(0.5);
        Assert.Equal([2000, 4000], new[] { Money, vera.Ask(static () => Money) }.Order());

        // Called off here, which the other game never hears, for the link is lost.
        vera.Do(static () => StandReady(2, 3000));
        StandReady(0, 3000);
        Challenge(vera);
        _stage.RunUntil(static () => FistFighter.Local is { CanAct: true });
        ServerLink.Faults.Hold(frames: 60);
        FistFighter.Local!.EndDuel();
        _stage.Run(0.5);
        Assert.False(Fights.IsFighting);
        ServerLink.Faults.Cut();
        _stage.RunUntil(static () => !Settlements.Instance!.HasOpen);
        // Only the sum is certain here, as the two games saw different endings and either may
        // prevail.
        Assert.Equal(6000, Money + vera.Ask(static () => Money));

        void AssertNobodyPaid()
        {
            _stage.Run(0.5);
            // Also requires that no duel is left open, as the next challenge would otherwise be
            // refused.
            Assert.Equal((3000, 3000, false), (Money, vera.Ask(static () => Money), Fights.IsBusy));
        }
    }

    [Fact]
    public void Random_duels_with_mishaps_keep_the_sum_of_stakes()
    {
        var trial = new DuelTrial(_stage, _stage.Meet("Vera"), seed: 3);
        // The mishaps are played one after another in this order, on the same pair of games.
        var outcomes = Array.ConvertAll(
            [Mishap.SendingLags, Mishap.Stalls, Mishap.IsCut, Mishap.IsKilled, Mishap.ServerRestarts],
            trial.Play
        );
        Assert.All(outcomes, static outcome => Assert.Equal(0, outcome.Gain));
        // Rules out a run in which no stake ever changed hands, which would keep the sum without
        // testing anything.
        Assert.Contains(outcomes, static outcome => outcome.Moved != 0);
    }

    [Fact]
    public void A_third_player_who_forges_a_duels_messages_changes_nothing()
    {
        var vera = MeetVera();
        var eve = MeetEve(aside: 1);
        Challenge(vera);
        _stage.RunUntil(static () => FistFighter.Local is { CanAct: true });
        // The duel's id is taken from a combat event that Eve received herself, so her forgeries
        // carry the right id and only their sender is wrong.
        var (id, at) = ((int)((object[])eve.TakeEvents().First(static e => e.Code == EvtCombat).Content!)[1], Player.Position);
        object[][] duel =
        [
            [OpForfeit, id],
            [OpDraw, id],
            [OpCancel, id],
            [OpReply, id, true, (byte)0],
            [OpChallenge, id, 500],
            [OpHit, id, (byte)1, 21f, at.X, at.Y, at.Z, 0f, Rooms.ServerTimestamp],
            [],
            ["junk"],
        ];
        foreach (var message in duel)
            eve.Raise(EvtDuel, message);
        eve.Raise(EvtCombat, new object[] { OpGetUp, float.MaxValue, 0f, 0f, 0f });
        // Pushes her own figure with absurd force. It must still lie within 5 units of the player
        // and stand upright again six seconds later.
        foreach (var push in (float[])[float.MaxValue, 9000])
            eve.Raise(EvtCombat, new object[] { OpHitResult, id, (byte)1, (byte)5, 0f, 0f, push, push, 0f, (byte)5 });
        _stage.Run(2);

        Assert.Equal((true, 100, 100, 2000), (Fights.IsFighting, FistFighter.Local!.Hp, Fights.OpponentHp, Money));
        Assert.Equal((true, 100, 2000), vera.Ask(static () => (Fights.IsFighting, FistFighter.Local!.Hp, Money)));
        var eveLies = RemoteAvatarView.FindByActor(eve.ActorNumber)!.CharacterAnimator!.Bone("Hips")!.Position;
        Assert.InRange(Vector3.Distance(eveLies, at), 0, 5);
        _stage.Run(6);
        Assert.InRange(GhostsHead(eve.ActorNumber), 1, 1.8f);
    }

    [Fact]
    public void A_forging_opponent_can_neither_name_any_stake_nor_pull_the_player_away_nor_win_in_one_frame()
    {
        StandReady(0, 3000);
        var (eve, far, at) = (MeetEve(aside: 1), MeetEve(aside: 40), Player.Position);
        // A challenge from 40 units away is refused as busy, and a stake of 2999 is declined even
        // from close by.
        Assert.Equal((ReasonBusy, ReasonDeclined), (RefusalOf(far, 500), RefusalOf(eve, 2999)));
        foreach (var x in (float[])[float.MaxValue, at.X + 100])
        {
            // A start position far from the player must call the duel off and return the 500
            // already paid.
            Start(x);
            Assert.Equal((Phase.None, 3000), (Fights.CurrentPhase, Money));
        }

        Start(at.X);
        // Six hits arrive at once, each claiming far more than full health. Together they may take
        // only 63 of 100, so the player is still standing.
        foreach (var damage in (float[])[float.MaxValue, 500, 500, 500, 500, 500])
            eve.Raise(EvtDuel, new object[] { OpHit, 7, (byte)1, damage, at.X, at.Y, at.Z, 0f, Rooms.ServerTimestamp });
        _stage.Run(0.2);
        Assert.Equal(37, FistFighter.Local!.Hp);
        // Once the opponent is 30 units away, the duel must end within four seconds and the stake
        // come back.
        eve.StandAt(at + new Vector3(30, 0, 0));
        _stage.Run(4);
        Assert.Equal((Phase.None, 3000), (Fights.CurrentPhase, Money));

        byte RefusalOf(ScriptedPlayer challenger, int stake)
        {
            challenger.Raise(EvtDuel, new object[] { OpChallenge, 7, stake });
            _stage.RunFrames(3);
            // A reply holds the code, the id, the acceptance and the reason, so index 3 is the
            // reason.
            return (byte)((object[])challenger.TakeEvents().Last().Content!)[3];
        }

        void Start(float x)
        {
            eve.Raise(EvtDuel, new object[] { OpChallenge, 7, 500 });
            _stage.RunFrames(3);
            _stage.Press(Key.Y);
            // The stake is taken on accepting, before any start message has arrived.
            Assert.Equal(2500, Money);
            eve.Raise(EvtDuel, new object[] { OpStart, 7, x, at.Y, at.Z, 90f, Rooms.ServerTimestamp });
            _stage.Run(0.3);
        }
    }

    private static float HeadHeight(Animator figure)
    {
        // An update of zero seconds applies the current pose without moving it on, so the bones
        // are up to date. With the animator disabled they are read as they lie.
        if (figure.IsEnabled)
            figure.Update(0);
        return figure.Bone("Head")!.Position.Y - figure.Node.Position.Y;
    }

    private static float GhostsHead(int actor) => HeadHeight(RemoteAvatarView.FindByActor(actor)!.CharacterAnimator!);

    private OtherPlayer MeetVera()
    {
        var vera = _stage.Meet("Vera");
        StandReady(0, 3000);
        vera.Do(static () => StandReady(2, 3000));
        _stage.Run(0.5);
        return vera;
    }

    /// <summary>
    /// A scripted player runs no game that would announce the duel protocol, so it is set by hand.
    /// </summary>
    private ScriptedPlayer MeetEve(float aside)
    {
        var eve = _stage.MeetScripted("Eve", Player.Position + new Vector3(aside, 0, 1));
        eve.Set(MultiplayerProps.FistFightProtocol, ProtocolVersion);
        return eve;
    }

    /// <summary>
    /// Turns the camera towards the other's avatar and gives the game time to follow, so that the
    /// next key press is aimed at that player.
    /// </summary>
    private void FaceVera(int actor)
    {
        Player
            .Get<ThirdPersonController>()!
            .ResetCameraYaw(Maths.HeadingOf(RemoteAvatarView.FindByActor(actor)!.Node.Position - Player.Position));
        _stage.Run(0.6);
    }

    private void Challenge(OtherPlayer other)
    {
        Assert.True(Fights.TryChallenge(other.ActorNumber, 1000, out _));
        // The challenge needs a few frames to arrive; accepting earlier would find nothing to
        // accept.
        _stage.RunFrames(3);
        other.Do(static () => Fights.AcceptIncoming());
    }

    private void Punch()
    {
        _stage.Press(Key.MouseLeft);
        // Leaves time for the blow to land and be reported back before the next one or a check.
        _stage.Run(0.4);
    }
}
