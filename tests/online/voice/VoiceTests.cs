/*
 * Tests voice chat from the microphone to the listener's ears. In some tests a second game, Vera,
 * speaks through a made-up microphone signal while Ear records this game and measures single
 * pitches; in others InChannel puts the local player alone into a room's channel and the talk
 * button or key is tried. Ear.Forget sets the zero from which later measuring times count, so it
 * has to come right before the sound in question. Input, microphone and link faults are set
 * directly, and the stage must then run for them to take effect.
 */
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

public sealed class VoiceTests
{
    /// <summary>
    /// In the usual 0.2 second window these make 44 and 66 whole cycles, so measuring one pitch
    /// picks up almost nothing of the other.
    /// </summary>
    private const double Low = 220,
        High = 330;
    private const float Loudness = 0.3f;

    private static VoiceChatManager Voice => VoiceChatManager.Instance!;
    private static Vector3 Here => LocalPlayerRig.PlayerTransform!.Position;
    private static bool SeesBadge => Scenes.Find<VoiceSpeakingIndicator>() is not null;

    [Fact]
    public void Two_notes_sung_in_one_game_are_heard_in_the_other_from_their_side_fainter_from_afar_and_not_when_muted()
    {
        using var stage = Stage.NewGame(online: true);
        var vera = stage.Meet("Vera");
        vera.Do(static () => Microphone.StandIn = TwoNotes);
        stage.RunUntil(static () => Voice.ChannelParticipantCount == 2);
        var ear = Ear.Open();

        Sing(Key.LeftControl);
        // Amplitude holds one value per ear; with both equal to a, the length is a times the root
        // of 2, hence the division. The window from 0.35 to 0.55 lies in the low note, the one
        // from 0.9 to 1.1 in the high note.
        Assert.Equal(Loudness, ear.Amplitude(Low, from: 0.35).Length() / MathF.Sqrt(2), 0.05f);
        Assert.Equal(Loudness, ear.Amplitude(High, from: 0.9).Length() / MathF.Sqrt(2), 0.05f);
        Assert.InRange(ear.Amplitude(High, from: 0.35).Length() + ear.Amplitude(Low, from: 0.9).Length(), 0, 0.03f);
        Assert.True(SeesBadge);
        stage.Run(1);
        Assert.False(SeesBadge || vera.Ask(static () => Microphone.IsRecording));

        vera.Do(static _ => Input.FeedKey(Key.LeftControl, down: true));
        stage.Run(0.5);
        // This game is paused while Vera lets go of the key, so the end of her talk falls into the
        // pause. Her next talk must still come through at full loudness.
        GameLoop.Pause(true);
        stage.Run(0.5);
        vera.Do(static _ => Input.FeedKey(Key.LeftControl, down: false));
        GameLoop.Pause(false);
        stage.Run(0.5);
        Sing(Key.LeftControl);
        Assert.Equal(Loudness, ear.Amplitude(Low, from: 0.35).Length() / MathF.Sqrt(2), 0.05f);

        // Twelve units to the right of the camera, the voice must drop to between 0.15 and 0.3 of
        // its loudness, with the right ear, Y, getting more than twice the left.
        var aside = Here + (Camera.Main!.Node.Right * 12);
        vera.Do(hers => hers.WalkTo(aside.X, aside.Z));
        stage.Run(1);
        Sing(Key.GamepadLeftShoulder);
        var far = ear.Amplitude(Low, from: 0.35);
        Assert.InRange(far.Length() / MathF.Sqrt(2) / Loudness, 0.15f, 0.3f);
        Assert.True(far.Y > 2 * far.X);

        stage.OpenApp(Loc.Get("hud_players"));
        stage.Tap(Loc.Get("players_mute"));
        // Muting has to outlast the restart. The ear is opened anew afterwards to record the
        // restarted game.
        stage.Restart();
        stage.AwaitRoomWith(vera);
        stage.RunUntil(static () => Voice.ChannelParticipantCount == 2);
        ear = Ear.Open();
        Sing(Key.LeftControl);
        Assert.InRange(ear.Peak, 0, 1e-4f);
        Assert.False(SeesBadge);

        void Sing(Key key)
        {
            ear.Forget();
            // The hold of 1.2 seconds leaves room for both notes, 0.6 seconds each.
            vera.Do(hers => hers.Hold(key, 1.2f));
        }
    }

    [Fact]
    public void Music_steps_back_for_a_friend_who_speaks_near_by()
    {
        const double pitch = 880;
        using var stage = Stage.NewGame(online: true);
        var vera = stage.Meet("Vera");
        // A tiny constant signal keeps the voice itself out of the measurement at 880 hertz.
        vera.Do(static () => Microphone.StandIn = static _ => 0.001f);
        stage.RunUntil(static () => Voice.ChannelParticipantCount == 2);
        var ear = Ear.Open();
        // Ear.Open has silenced the music bus too, so its level is restored for this test.
        SoundBus.Music.ClearLevel();
        // The 48,000 samples hold 880 whole cycles, so the loop joins without a break.
        var tone = Enumerable.Range(0, 48000).Select(static i => (short)(8000 * Math.Sin(Math.Tau * pitch * i / 48000))).ToArray();
        var music = Scenes.Active.Add("Music").Add<SoundSource>(s => (s.Clip, s.Loops, s.Bus) = (new("tone", tone), true, SoundBus.Music));
        music.Play();
        stage.Run(0.5);
        var alone = Hear();
        vera.Do(static hers => Input.FeedKey(Key.LeftControl, down: true));
        stage.Run(1);
        // 12 decibels down is about a quarter of the amplitude.
        Assert.Equal(-12, Decibels.FromGain(Hear() / alone), 0.5f);
        vera.Do(static hers => Input.FeedKey(Key.LeftControl, down: false));
        stage.Run(2);
        Assert.Equal(alone, Hear(), 0.01f);

        float Hear()
        {
            ear.Forget();
            stage.Run(0.4);
            return ear.Amplitude(pitch, from: 0.1).X;
        }
    }

    [Fact]
    public void After_a_stall_a_friend_who_speaks_on_is_soon_heard_as_promptly_as_before()
    {
        using var stage = Stage.NewGame(online: true);
        var vera = stage.Meet("Vera");
        // Low and high in turn, a second each.
        vera.Do(static () =>
            Microphone.StandIn = static seconds => Loudness * (float)Math.Sin(Math.Tau * (seconds % 2 < 1 ? Low : High) * seconds)
        );
        stage.RunUntil(static () => Voice.ChannelParticipantCount == 2);
        var ear = Ear.Open();
        vera.Do(static _ => Input.FeedKey(Key.LeftControl, down: true));
        // The signal repeats every two seconds, and every run from here on lasts an even number of
        // seconds. The change of note therefore falls at the same place in each recording unless
        // the delay grows; an odd run would shift it.
        stage.Run(2);
        var usual = FindChange();
        ServerLink.Faults.Hold(25, outgoing: false);
        stage.Run(2);
        // The held packets first push the voice back by 0.15 to 0.4 seconds; eight seconds later
        // the lag must be caught up.
        Assert.InRange(FindChange() - usual, 0.15, 0.4);
        stage.Run(8);
        Assert.InRange(FindChange() - usual, -0.05, 0.05);

        // When the high note begins, in seconds from an even one.
        double FindChange()
        {
            ear.Forget();
            stage.Run(2);
            // Looks for the first step at which the low note leads and 0.04 seconds later the high
            // one does. The last window ends at 1.86 seconds, within the recording of two; First
            // throws if no change is found.
            return Enumerable.Range(0, 90).Select(static step => step * 0.02).First(at => IsHigh(at + 0.04) && !IsHigh(at));
        }

        bool IsHigh(double at) => ear.Amplitude(High, at, 0.04).X > ear.Amplitude(Low, at, 0.04).X;
    }

    [Fact]
    public void Junk_harms_neither_the_game_nor_the_next_words()
    {
        using var stage = InChannel();
        var eve = stage.MeetScripted("Eve", Here);
        eve.Ask(new JoinVoice());
        eve.Tell(new MoveVoice(Here));
        stage.Press(Key.LeftControl);
        // What the short press sent is discarded, so the words taken below come from the
        // half-second hold alone, which stays inside the low note.
        eve.Take<Spoken>();
        stage.Hold(Key.LeftControl, 0.5f);
        stage.RunFrames(2);
        var words = eve.Take<Spoken>();
        var ear = Ear.Open();

        // A fixed seed repeats the same junk on each run. The sequence wraps on the way: the 535th
        // packet has number 65535, the 536th has 0.
        var (dice, sequence) = (new Random(1), (ushort)65000);
        for (var i = 0; i < 600; i++)
        {
            var junk = new byte[dice.Next(Limits.VoicePacketBytes + 1)];
            dice.NextBytes(junk);
            eve.Tell(new Speak(++sequence, junk));
            // Runs a frame after every second packet, so they arrive in pairs.
            stage.RunFrames(i % 2);
        }
        stage.Run(1);
        Assert.InRange(ear.Peak, 0, 1);

        ear.Forget();
        foreach (var word in words)
        {
            // The player's own recorded packets come back as Eve's, numbered on from the junk, and
            // must sound as if nothing had gone before.
            eve.Tell(new Speak(++sequence, word.Packet));
            stage.RunFrames(2);
        }
        stage.Run(0.3);
        Assert.Equal(Loudness, ear.Amplitude(Low, from: 0.35).X, 0.06f);
    }

    [Theory]
    [InlineData("focus")]
    [InlineData("pause")]
    [InlineData("window")]
    [InlineData("setting")]
    [InlineData("link")]
    public void The_microphone_closes_while_the_button_is_still_held(string cause)
    {
        // No release is ever sent, so only the cause itself can close the microphone.
        using var stage = InChannel();
        ((IHearsPress)Scenes.Find<VoicePushToTalkButton>()!).Pressed(default!);
        stage.Run(0.3);
        Assert.True(Microphone.IsRecording && Voice.LocalSpeechDetected && SeesBadge);
        Action end = cause switch
        {
            "focus" => static () => GameLoop.Focus(false),
            "pause" => static () => GameLoop.Pause(true),
            "window" => static () => ChatPanelUI.Instance!.Open(),
            "setting" => static () => VoiceChatManager.VoiceEnabledSetting = false,
            _ => static () => ServerLink.Faults.Cut(10),
        };
        end();
        stage.RunFrames(2);
        Assert.False(Microphone.IsRecording || Voice.IsTransmitting || SeesBadge);

        stage.Run(0.6);
        // Turning voice off or losing the link also leaves the channel; the other three causes
        // only end the talk.
        Assert.Equal(cause is not ("setting" or "link"), Voice.InRoomChannel);
        VoiceChatManager.VoiceEnabledSetting = true;
        stage.RunUntil(static () => Voice.InRoomChannel);
        // Back in the channel with the button still down, the microphone must wait for a new
        // press.
        Assert.False(Microphone.IsRecording);
    }

    [Fact]
    public void A_duel_keeps_chat_and_voice_but_its_block_opens_no_microphone()
    {
        using var stage = InChannel();
        FistFightHudUI.ShowFight();
        stage.RunFrames(2);
        Assert.True(FistFightHudMode.IsApplied && stage.Sees("OpenChat"));
        // This button talks outside a duel, as in the first test, but here it blocks; the
        // keyboard's talk key keeps working.
        Input.FeedKey(Key.GamepadLeftShoulder, down: true);
        stage.RunFrames(2);
        Assert.False(Microphone.IsRecording);
        Input.FeedKey(Key.LeftControl, down: true);
        stage.RunFrames(2);
        Assert.True(Microphone.IsRecording);
    }

    [Fact]
    public void The_button_says_why_nobody_hears_the_player()
    {
        using var stage = InChannel();
        Microphone.IsStandInLocked = true;
        AssertTold("voice_mic_permission");
        Microphone.StandIn = null;
        AssertTold("voice_mic_denied");
        Microphone.StandIn = TwoNotes;
        ServerLink.Faults.Cut(500);
        stage.Run(0.5);
        AssertTold("voice_not_connected");

        void AssertTold(string key)
        {
            stage.Tap("Talk");
            stage.Run(0.3);
            Assert.True(stage.Sees(Loc.Get(key)), key);
        }
    }

    [Fact]
    public void A_microphone_that_fails_after_the_press_ends_the_talk_and_says_so()
    {
        using var stage = InChannel();
        Input.FeedKey(Key.LeftControl, down: true);
        stage.RunFrames(2);
        Assert.True(Voice.IsTransmitting);
        // The lock comes when sending has already begun, so the failure has to be noticed in
        // mid-talk while the key stays down.
        Microphone.IsStandInLocked = true;
        stage.Run(0.8);
        Assert.False(Voice.IsTransmitting || SeesBadge);
        Assert.True(stage.Sees(Loc.Get("voice_mic_permission")));
    }

    [Fact]
    public void A_channel_name_is_plain_and_short_and_still_tells_rooms_apart()
    {
        var longest = new string('a', 52);
        // 52 characters pass unchanged; one more is cut back to 52 and gets a dot and eight hex
        // digits.
        Assert.Equal(longest, VoiceChatManager.SanitizeChannelName(longest));
        Assert.Matches($@"^{longest}\.[0-9a-f]{{8}}$", VoiceChatManager.SanitizeChannelName(longest + "a"));
        Assert.Matches(@"^qb\.A--1\.[0-9a-f]{8}$", VoiceChatManager.SanitizeChannelName("qb.A #1"));
        // Both names become A-1 once the odd character is replaced, so only the added digits tell
        // them apart.
        Assert.NotEqual(VoiceChatManager.SanitizeChannelName("A 1"), VoiceChatManager.SanitizeChannelName("A#1"));
    }

    private static float TwoNotes(double seconds) => Loudness * (float)Math.Sin(Math.Tau * (seconds < 0.6 ? Low : High) * seconds);

    /// <summary>
    /// The caller owns the returned stage and has to dispose it. The microphone signal is in place
    /// before the channel is joined.
    /// </summary>
    private static Stage InChannel()
    {
        var stage = Stage.NewGame(online: true).InRoom();
        Microphone.StandIn = TwoNotes;
        stage.RunUntil(static () => Voice.InRoomChannel);
        stage.Run(0.3);
        return stage;
    }
}
