/*
 * Drives emotes in a fresh offline game, through the wheel with keys, taps or a gamepad, or
 * directly through TryPlay. Nothing moves on unless the stage runs, so each test alternates input
 * with simulated seconds and then reads the static shortcuts for the player, the animator, the
 * tune and the gems. Most of the checks compare state on both sides of such a wait.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class EmoteTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public EmoteTests() => _stage.Run(0.5);

    private static EmoteController Player => EmoteController.Instance!;
    private static Animator Animator => Player.animator!;
    /// <summary>
    /// A missing node or sound source counts as silence, since the pattern fails on null.
    /// </summary>
    private static bool PlaysMusic => Player.Node.Find("EmoteMusic")?.Get<SoundSource>() is { IsPlaying: true };
    private static int Gems => PlayerWallet.Instance!.Gems;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Key.W)]
    [InlineData(Key.Space)]
    public void A_dance_goes_on_with_its_tune_until_the_player_moves(Key move)
    {
        OpenWheel();
        _stage.Press(Key.Digit3);
        _stage.Run(5);
        // The third key plays dance1 with net index 3; once the player moves, the index must be
        // back at 0.
        Assert.Equal(("dance1", 3, true), (Player.ActiveEmoteId, EmoteController.LocalActiveNetIndex, PlaysMusic));
        Assert.Equal("Emote", Animator.StateOf(Animator.FindLayer("Emote")));
        _stage.Hold(move, 0.4f);
        Assert.Equal((false, 0, false), (Player.IsEmoting, EmoteController.LocalActiveNetIndex, PlaysMusic));
        Assert.Equal("Empty", Animator.StateOf(Animator.FindLayer("Emote")));
    }

    [Fact]
    public void A_gesture_that_follows_a_dance_begins_at_its_start_and_ends_by_itself()
    {
        Assert.True(Player.TryPlay(EmoteCatalog.Instance!.GetById("dance1"), out _));
        _stage.Run(1.3);
        Assert.True(Player.TryPlay(EmoteCatalog.Instance.GetById("bow"), out _));
        _stage.Run(0.3);
        // The dance had already run 1.3 s. A share of at most a quarter after 0.3 s shows that the
        // bow began at its own start and did not take over the dance's progress.
        Assert.InRange(Animator.ShareOf(Animator.FindLayer("Emote")), 0.1f, 0.25f);
        Assert.False(PlaysMusic);
        _stage.Run(1.6);
        Assert.False(Player.IsEmoting);
    }

    [Fact]
    public void A_gamepad_comes_through_the_phone_and_points_with_its_stick()
    {
        _stage.Press(Key.GamepadStart);
        _stage.Run(0.3);
        _stage.Tap("Strip hud_emotes");
        _stage.Run(0.3);
        _stage.Hold(InputAxis.GamepadLeftX, 1, 0.6f);
        _stage.Hold(Key.GamepadSouth, 0.3f);
        _stage.Run(0.3);
        Assert.Equal(("bow", false), (Player.ActiveEmoteId, Input.IsHeldBack));
    }

    [Fact]
    public void The_keys_begin_at_the_first_emote()
    {
        OpenWheel();
        _stage.Press(Key.Enter);
        Assert.Equal("wave", Player.ActiveEmoteId);
    }

    [Fact]
    public void Nobody_dances_with_full_hands_or_at_the_wheel_but_after_a_drive()
    {
        Player.Get<PlayerCarry>()!.TryPickUpBarrel(Scenes.Active.Add("Barrel").Add<OilBarrel>());
        OpenWheel();
        _stage.Tap("Hello");
        Assert.True(!Player.IsEmoting && _stage.Sees(Loc.Get("emote_deny_carry")));
        _stage.Press(Key.T);
        _stage.GetIn(CarEnterExit.All[0].Node);
        OpenWheel();
        Assert.False(EmoteWheelPanelUI.Instance!.IsOpen);

        _stage.GetOut();
        _stage.Run(1);
        OpenWheel();
        _stage.Tap("Hello");
        Assert.True(Player.IsEmoting);
        Assert.NotNull(Animator.Controller!.Original);
    }

    [Fact]
    public void Two_taps_within_three_seconds_buy_an_emote_once_and_for_good()
    {
        OpenWheel();
        _stage.Tap("Bravo");
        _stage.Run(3.1);
        _stage.Tap("Bravo");
        _stage.Tap("Bravo");
        // Still the full 50: the first tap has lapsed after 3.1 s, and the third follows the
        // second too closely to confirm it. The tap 0.4 s later does buy.
        Assert.Equal(50, Gems);
        _stage.Run(0.4);
        _stage.Tap("Bravo");
        Assert.Equal("clap", Player.ActiveEmoteId);
        _stage.Kill();
        _stage.Run(0.5);
        OpenWheel();
        _stage.Tap("Laugh");
        Assert.True(_stage.Sees(Loc.Get("dealer_not_enough_gems_need", 40)));
        _stage.Tap("Bravo");
        // Clap took 20 of the 50 gems. After the kill it plays again at the first tap and the
        // balance stays at 30, so both the purchase and the price have outlasted the kill.
        Assert.Equal(("clap", 30), (Player.ActiveEmoteId, Gems));
    }

    [Fact]
    public void A_purchase_that_can_not_be_saved_is_paid_back()
    {
        _stage.ExpectError("Save failed");
        // A folder of this name blocks the temporary file that saving needs, so the purchase fails
        // at the save. It is removed again before the checks.
        var obstacle = Directory.CreateDirectory(Path.Combine(_stage.Folder, "slot_main.json.tmp"));
        OpenWheel();
        _stage.Tap("Bravo");
        _stage.Run(0.4);
        _stage.Tap("Bravo");
        obstacle.Delete();
        Assert.Equal((50, false), (Gems, SaveManager.Instance!.IsEmoteOwned("clap")));
        Assert.True(_stage.Sees(Loc.Get("emote_buy_failed")));
    }

    [Fact]
    public void Every_emote_has_a_name_a_place_on_the_wheel_and_the_tune_that_it_names()
    {
        var emotes = EmoteCatalog.Instance!.emotes;
        Assert.InRange(emotes.Length, 1, EmoteWheelPanelUI.Instance!.slots.Length);
        // A text equal to its key is taken as a missing translation.
        Assert.All(emotes, emote => Assert.NotEqual(emote.localizationKey, Loc.Get(emote.localizationKey)));
        // An emote without music must name none, hence the empty string.
        Assert.All(emotes, emote => Assert.Equal(emote.musicName, emote.music?.Name ?? ""));
    }

    /// <summary>
    /// Only presses the key and waits; it does not check that the wheel opened, because in a
    /// vehicle it must stay shut.
    /// </summary>
    private void OpenWheel()
    {
        _stage.Press(Key.T);
        _stage.Run(0.3);
    }
}
