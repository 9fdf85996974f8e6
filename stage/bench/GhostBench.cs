/*
 * Compares the game thread's frame cost with no other players, then with 19 who walk, partly drive
 * or all drive. Crowd measures the empty room before the scripted players join, and gives them new
 * properties before each later case. Measure feeds the players' movement samples in, advances the
 * server's clock by hand and times only the game loop's own frame.
 */
using System.Diagnostics;
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Bench;

/// <summary>
/// What a full room costs the game's thread a frame, from the samples' arrival on: 19 players who circle near the camera,
/// with all their bones placed, against none.
/// </summary>
internal static class GhostBench
{
    private const int Players = 19,
        Frames = 1500,
        FramesPerSample = 5;

    private const double FrameSeconds = 0.02;

    private static readonly Vector3 Centre = new(1250, 7.6f, 342);

    public static void Crowd()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var camera = Scenes.FindTagged("MainCamera")!;
        // With its brain off, the camera stays at the place set on the next line.
        camera.Get<CameraBrain>()!.IsEnabled = false;
        camera.Position = Centre + new Vector3(0, 5, 0);
        var samples = new Samples();
        Measure(stage, samples, "alone", [], drivers: 0);
        var crowd = Enumerable.Range(0, Players).Select(i => stage.MeetScripted($"Player {i}", Centre)).ToArray();
        // Bones are to be placed even for players out of view, so the cost doesn't hang on where
        // the camera looks.
        foreach (var view in RemoteAvatarView.Active)
            view.CharacterAnimator!.PosesUnseen = true;
        foreach (var (name, drivers) in (ReadOnlySpan<(string, int)>)[("19 walking", 0), ("10 driving", 10), ("19 driving", Players)])
        {
            for (var i = 0; i < Players; i++)
                crowd[i].Set(PropertiesOf(i, drives: i < drivers));
            Measure(stage, samples, name, crowd, drivers);
        }
        samples.Print();
    }

    /// <summary>Every third has a dog, every vehicle a load, every tractor a trailer.</summary>
    private static PropertyTable PropertiesOf(int number, bool drives)
    {
        // Drivers go through the vehicle catalogue in order and start over at its end. Walkers
        // have no model and get empty vehicle and trailer names. Numbers 0, 3, 6 and so on up to
        // 18 have the dog.
        var models = GarageManager.Instance!.vehicleCatalog;
        var model = drives ? models[number % models.Count] : null;
        return new()
        {
            [MultiplayerProps.Pet] = number % 3 == 0 ? "dog_steppe|Rex" : "",
            [MultiplayerProps.Vehicle] = model?.vehicleId ?? "",
            [MultiplayerProps.Trailer] = model is { isTractor: true } ? "trailer_plane" : "",
            [MultiplayerProps.Cargo] = 24,
        };
    }

    private static void Measure(Stage stage, Samples samples, string name, ScriptedPlayer[] crowd, int drivers)
    {
        var garbage = 0L;
        // The runtime makes garbage of its own until it has translated everything for good.
        for (var frame = -Frames; frame < Frames; frame++)
        {
            // Each frame serves every fifth player, so each one sends a sample every 5 frames, or
            // 0.1 s of game time. Remainder 0 serves players 0, 5, 10 and 15. Adding Frames keeps
            // the remainder from going negative during the warm-up, when it would be a wrong
            // index.
            for (var i = (frame + Frames) % FramesPerSample; i < crowd.Length; i += FramesPerSample)
                Circle(crowd[i], i, drives: i < drivers);
            // The stage's own frame would count its waiting for the server too.
            stage.Meeting.Server.Now += TimeSpan.FromSeconds(FrameSeconds);
            // The pause comes before the clock starts and so is not part of the sample.
            Thread.Sleep(1);
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            GameLoop.RunFrame(FrameSeconds);
            if (frame < 0)
                continue;
            // The allocation is read before the sample is stored, so that storing it doesn't count
            // as garbage of the game.
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            samples.Add(name, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        var moving = RemoteAvatarView.Active.Count(static view => view.NetSpeed > 0);
        Console.WriteLine($"{name}: {moving} ghosts move, garbage a frame: {garbage / Frames} bytes");
    }

    private static void Circle(ScriptedPlayer player, int number, bool drives)
    {
        var (radius, speed) = (12 + (number * 2f), drives ? 3f + number : 3);
        // Speed over radius is the turn in radians a second. Driver 4 has radius 20 and speed 7,
        // so 0.35 radians or about 20 degrees. The 50 degrees per number spread the players around
        // their circles.
        var yaw = (float)(Time.Now * speed / radius * Maths.ToDegrees % 360) + (number * 50);
        var place = Centre + Vector3.Transform(new(-radius, 0, 0), Maths.Yaw(yaw));
        player.Stream(new StateSample(place, yaw, speed, drives ? StateSample.FlagInVehicle : StateSample.FlagCarryBarrel).Write);
        player.Take<Sampled>();
    }
}
