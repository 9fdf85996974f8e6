namespace Quarnby.Engine;

/// <summary>All sounds that play. At the end of each frame it moves them on and tells the mixer how they are heard now.</summary>
internal static class Voices
{
    private const float SpeedOfSound = 343;
    private const float DuckLevel = 0.63f;

    /// <summary>4 dB, by which engines let a radio in the cab be heard.</summary>
    private const float UnderRadio = 0.63f;

    /// <summary>8 dB more than for a reward: with less, who drives with the radio on doesn't understand a friend five metres away.</summary>
    private const float UnderSpeech = 0.4f;

    private static readonly List<Voice> Playing = [];
    private static readonly List<Voice> Leaving = [];
    private static readonly Stack<Voice> Free = [];
    private static float s_duck = 1,
        s_underRadio = 1,
        s_underSpeech = 1;

    public static int Count => Playing.Count;

    public static Voice Play(SoundClip clip, SoundSource source, bool isOneShot, float volume)
    {
        var voice = Start(clip, volume);
        voice.Source = source;
        voice.IsOneShot = isOneShot;
        voice.Pitch *= isOneShot ? source.Pitch : 1;
        // Two zones with the same ambience must not run in step.
        if (!isOneShot && source.Loops && clip.Bus == SoundBus.Ambience)
            voice.Position = Chance.Value * clip.Length;
        return voice;
    }

    public static void PlayAt(SoundClip clip, Vector3 place, float volume)
    {
        var voice = Start(clip, volume);
        voice.Place = place;
        voice.IsOneShot = true;
    }

    private static Voice Start(SoundClip clip, float volume)
    {
        if (!Free.TryPop(out var voice))
            voice = new Voice();
        voice.Clip = clip;
        voice.Take = clip.PickTake();
        voice.Pitch = clip.PitchSpread > 0 ? 1 + Chance.Range(-clip.PitchSpread, clip.PitchSpread) : 1;
        voice.Volume = clip.LevelSpread > 0 ? volume * Decibels.ToGain(-Chance.Range(0, clip.LevelSpread)) : volume;
        (voice.Distance, voice.Approach) = (-1, 0);
        Playing.Add(voice);
        return voice;
    }

    public static void Stop(Voice voice)
    {
        if (Playing.Remove(voice))
            Leave(voice, isCut: true);
    }

    public static void StopAll(SoundSource source)
    {
        for (var i = Playing.Count - 1; i >= 0; i--)
        {
            if (Playing[i].Source != source)
                continue;
            var voice = Playing[i];
            Playing.RemoveAt(i);
            Leave(voice, isCut: true);
        }
    }

    public static void EndFrame()
    {
        // Only then do they move on, or a click shorter than a slow frame would be over before it is heard.
        if (SoundOutput.IsOpen)
            lock (Mixer.Gate)
            {
                foreach (var voice in Playing)
                    Tell(voice);
                Recycle();
            }
        MoveOn(Time.RealDelta);
    }

    private static void MoveOn(float seconds)
    {
        var (ducks, hasRadio) = (Mixer.IsSpokenTo, false);
        for (var i = Playing.Count - 1; i >= 0; i--)
        {
            var voice = Playing[i];
            if (IsHeld(voice) || WaitsToBeHeard(voice))
                continue;
            ducks |= voice.Clip.Ducks;
            hasRadio |= voice.Source is { SpatialBlend: 0, Volume: > 0 } source && (source.Bus ?? voice.Clip.Bus) == SoundBus.Music;
            voice.Position += seconds * PitchOf(voice);
            if (voice.Position < voice.Clip.Length)
                continue;
            if (Loops(voice))
                voice.Position %= Math.Max(voice.Clip.Length, 0.001f);
            else
            {
                Playing.RemoveAt(i);
                Leave(voice, isCut: false);
            }
        }
        s_duck = Maths.MoveTowards(s_duck, ducks ? DuckLevel : 1, seconds * (1 - DuckLevel) / (ducks ? 0.06f : 0.5f));
        s_underRadio = Maths.MoveTowards(s_underRadio, hasRadio ? UnderRadio : 1, seconds * (1 - UnderRadio));
        s_underSpeech = Maths.MoveTowards(s_underSpeech, Mixer.IsSpokenTo ? UnderSpeech : 1, seconds * (Mixer.IsSpokenTo ? 4 : 1.2f));
    }

    /// <summary>Ended for the game; the mixer may still play the last milliseconds.</summary>
    private static void Leave(Voice voice, bool isCut)
    {
        voice.Source?.Ended(voice);
        voice.Source = null;
        if (!voice.IsMixed || !SoundOutput.IsOpen)
        {
            Clear(voice);
            return;
        }
        lock (Mixer.Gate)
        {
            voice.IsEnding = isCut;
            voice.Repeats = false;
        }
        Leaving.Add(voice);
    }

    private static void Recycle()
    {
        for (var i = Leaving.Count - 1; i >= 0; i--)
        {
            if (!Leaving[i].IsDone)
                continue;
            Clear(Leaving[i]);
            Leaving.RemoveAt(i);
        }
    }

    private static void Clear(Voice voice)
    {
        voice.Samples = null;
        voice.Source = null;
        voice.IsOneShot = false;
        voice.IsPaused = false;
        voice.Position = 0;
        voice.IsMixed = voice.IsHeld = voice.IsEnding = voice.IsDone = voice.Repeats = false;
        Free.Push(voice);
    }

    private static bool IsHeld(Voice voice) =>
        voice.IsPaused || (SoundListener.IsPaused && voice.Source is not { IgnoresListenerPause: true });

    /// <summary>A piece of music is heard from its first note, however long it takes to make, and goes on where the player left it.</summary>
    private static bool WaitsToBeHeard(Voice voice) =>
        voice.Clip.Bus == SoundBus.Music && (SoundOutput.IsHeld || (SoundOutput.IsOpen && !voice.IsMixed));

    private static bool Loops(Voice voice) => !voice.IsOneShot && voice.Source is { Loops: true };

    private static float PitchOf(Voice voice) =>
        voice.IsOneShot || voice.Source is null ? voice.Pitch : voice.Pitch * Math.Clamp(voice.Source.Pitch, 0, 3);

    private static void Tell(Voice voice)
    {
        var source = voice.Source;
        var blend = source?.SpatialBlend ?? 1;
        var bus = source?.Bus ?? voice.Clip.Bus ?? (blend > 0 ? SoundBus.World : SoundBus.Interface);
        var level = voice.Volume * (voice.IsOneShot ? 1 : source?.Volume ?? 1) * bus.GainUnder(s_duck) * SoundListener.Volume;
        if (bus == SoundBus.Vehicles)
            level *= s_underRadio;
        if (bus == SoundBus.Vehicles || bus == SoundBus.Music)
            level *= s_underSpeech;
        var step = PitchOf(voice);
        var (left, right) = (level, level);
        if (blend > 0)
            Place(voice, blend, ref left, ref right, ref step);
        voice.Left = left;
        voice.Right = right;
        voice.Step = step;
        voice.LowPass = source?.LowPass ?? 0;
        voice.HighPass = source?.HighPass ?? 0;
        voice.Resonance = source?.FilterResonance ?? 1;
        voice.Distortion = source?.Distortion ?? 0;
        voice.IsHeld = IsHeld(voice);
        voice.Repeats = Loops(voice);
        if (!voice.IsMixed)
            Join(voice);
    }

    /// <summary>
    /// Hands over a new voice, or one whose samples have come or that is heard again only now: it joins in where it would be by now.
    /// </summary>
    private static void Join(Voice voice)
    {
        voice.Samples ??= TakeOf(voice);
        if (voice.Samples is null)
            return;
        var isNew = voice.Position <= Time.RealDelta * voice.Step * 1.01f;
        voice.Channels = voice.Clip.Channels;
        voice.Cursor = isNew ? 0 : voice.Position * Mixer.Rate;
        Mixer.Add(voice);
    }

    private static short[]? TakeOf(Voice voice)
    {
        // A recording must come out the same each time.
        if (GameLoop.IsSteppedByHand)
            voice.Clip.Render();
        else
            voice.Clip.Ask();
        return voice.Clip.Takes is { } takes ? takes[voice.Take % takes.Length] : null;
    }

    private static void Place(Voice voice, float blend, ref float left, ref float right, ref float step)
    {
        if (SoundListener.Current is not { } listener)
            return;
        var source = voice.Source;
        var way = (source?.Node.Position ?? voice.Place) - listener.Node.Position;
        var distance = way.Length();
        var (min, max) = source is null ? voice.Clip.Reach : (source.MinDistance, source.MaxDistance);
        var gain = Maths.Lerp(1, DistanceGain(source?.RollOff ?? RollOff.Linear, distance, min, max), blend);
        var balance = Balance(way, listener.Node.Right, blend);
        left *= gain * balance.X;
        right *= gain * balance.Y;
        if (source is { Doppler: > 0 })
            step *= DopplerOf(voice, distance, source.Doppler * blend);
        voice.Distance = distance;
    }

    private static float DopplerOf(Voice voice, float distance, float strength)
    {
        var speed = voice.Distance >= 0 && Time.RealDelta > 0 ? (voice.Distance - distance) / Time.RealDelta : 0;
        // A jump of the camera is no movement, and small jerks must not be heard.
        if (MathF.Abs(speed) < 100)
            voice.Approach += (speed - voice.Approach) * Maths.EaseShare(10, Time.RealDelta);
        return SpeedOfSound / (SpeedOfSound - (voice.Approach * strength));
    }

    /// <summary>For the left and the right ear, of a sound that lies this way from the listener.</summary>
    public static Vector2 Balance(Vector3 way, Vector3 right, float blend)
    {
        var distance = way.Length();
        // What is close surrounds the listener instead of jumping from ear to ear.
        var side = distance < 1e-3f ? 0 : Vector3.Dot(way / distance, right) * blend * Maths.Clamp01(distance / 2) * 0.8f;
        return new(MathF.Sqrt(1 - side), MathF.Sqrt(1 + side));
    }

    public static float DistanceGain(RollOff rollOff, float distance, float min, float max)
    {
        if (distance <= min)
            return 1;
        if (distance >= max)
            return 0;
        if (rollOff == RollOff.Linear)
            return (max - distance) / (max - min);
        min = Math.Max(min, 0.01f);
        return ((min / distance) - (min / max)) / (1 - (min / max));
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        foreach (var voice in Playing)
            voice.Source = null;
        for (var i = Playing.Count - 1; i >= 0; i--)
            Leave(Playing[i], isCut: true);
        Playing.Clear();
        s_duck = s_underRadio = s_underSpeech = 1;
    }
}
