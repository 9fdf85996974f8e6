/*
 * Takes the player through the menu, outdoor places, a running rig, three drives, two interiors
 * and finally the night, and prints how loud each is. Stand, Work, Drive and Inside bring the
 * player there and let things settle; each ends in Hear, which records while its action plays,
 * prints a line and writes a WAV file. The order matters: daylight places come before the clock is
 * moved to 23, and the room is booked before it is entered.
 */
using System.Runtime.InteropServices;
using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>
/// What players hear of it all together, where they often are. At the wheel and at work -24 ± 2 LUFS are aimed at, on foot in a quiet
/// place some 6 less, peaks below -1 dB, and no silence outdoors. The recordings are kept for whoever can listen.
/// </summary>
internal static class MixBench
{
    private const double Seconds = 20;
    private const float Moment = 0.4f;
    private const int MomentsHeld = 5;

    private static readonly string Folder = Path.Combine(Path.GetTempPath(), "quarnby-mix");

    public static void Run()
    {
        Directory.CreateDirectory(Folder);
        Console.WriteLine($"{"", -28}{"LUFS", 8}{"softest", 9}{"loudest", 9}{"peak dB", 9}{"silent", 8}");
        // The block ends the menu's stage before the new game begins.
        using (var menu = Stage.AtMenu())
            Hear(menu, "menu", () => menu.Run(Seconds));
        // The port's cranes and gulls are there only for who can see them.
        using var stage = Stage.NewGame(draw: true);
        Stand(stage, "yard where it begins", new(1379, 315));
        Stand(stage, "steppe", new(1150, 250));
        Stand(stage, "beach", new(1340, 685));
        Stand(stage, "port", new(556, 668));
        Stand(stage, "refinery", new(690, 523));
        Stand(stage, "Main Street", new(500, 345));
        Hear(stage, "walking on Main Street", () => stage.WalkTo(440, 345));
        Work(stage);
        Drive(stage, "pick-up on the Oil Road", "pickup", "home_yard", "rig_first");
        Drive(stage, "pick-up in town", "pickup", "minimarket", "pool_hall");
        Drive(stage, "truck on the Oil Road", "truck_mack", "home_yard", "rig_first");
        MotelManager.Instance!.TryBook(1, free: true);
        Inside(stage, "motel room", MotelManager.Instance.EnterRoom);
        Inside(stage, "casino", CasinoZone.Instance!.Enter);
        GameTimeManager.Instance!.SkipHours(GameTimeManager.Instance.HoursUntil(23), notifyDays: false);
        Stand(stage, "steppe at night", new(1150, 250));
        Stand(stage, "Main Street at night", new(500, 345));
        Console.WriteLine($"to listen to: {Folder}");
    }

    private static void Stand(Stage stage, string name, Vector2 place)
    {
        // The player is set down 0.2 above the land, and the four seconds that follow are not
        // recorded.
        ApartmentInteriorLoader.Instance!.TeleportPlayer(Land.On(place.X, place.Y) + (Vector3.UnitY / 5), Quaternion.Identity);
        stage.Run(4);
        Hear(stage, name, () => stage.Run(Seconds));
    }

    /// <summary>
    /// Starts the first rig for this one recording and stops it afterwards, so that it isn't heard
    /// in the places that follow.
    /// </summary>
    private static void Work(Stage stage)
    {
        var rig = OilRigController.All[0];
        rig.TryStartProduction();
        var place = rig.Node.ToWorld(new(0, 0, 9));
        Stand(stage, "beside a running rig", new(place.X, place.Z));
        rig.StopProduction();
    }

    /// <summary>
    /// Spawns a vehicle, sets it at the stop of one place and records for as long as the drive to
    /// the other takes. Getting in and out lies outside the recording.
    /// </summary>
    private static void Drive(Stage stage, string name, string model, string from, string to)
    {
        var vehicle = GarageManager.Instance!.SpawnIAPVehicleToGarage(GarageManager.Instance.GetVehicleData(model))!;
        var (start, end) = (WorldMap.Plan.PlaceOf(from).Stop, WorldMap.Plan.PlaceOf(to).Stop.Position);
        Veltra.Transport(vehicle.Get<Veltra_CarController>()!, start.Position + (Vector3.UnitY / 3), start.Rotation);
        vehicle.Get<CarEnterExit>()!.EnterCar();
        stage.Run(2);
        Hear(stage, name, () => stage.DriveTo(end.X, end.Z));
        stage.GetOut();
        // Two drives start from the same yard, so each vehicle is moved away to leave the stop
        // free.
        Veltra.Transport(vehicle.Get<Veltra_CarController>()!, Land.On(400, -80) + Vector3.UnitY, Quaternion.Identity);
    }

    /// <summary>
    /// Waits for the loader both after entering and after leaving, so that the recording holds no
    /// change of scene and the next caller starts outdoors.
    /// </summary>
    private static void Inside(Stage stage, string name, Func<bool> enter)
    {
        var loader = ApartmentInteriorLoader.Instance!;
        enter();
        stage.RunUntil(() => !loader.IsBusy);
        stage.Run(3);
        Hear(stage, name, () => stage.Run(Seconds));
        loader.Exit();
        stage.RunUntil(() => !loader.IsBusy);
    }

    private static void Hear(Stage stage, string name, Action play)
    {
        // A stage keeps one recorder: the first call begins it, later ones find it in the scene.
        var recorder = Scenes.Find<SoundRecorder>() ?? SoundRecorder.Begin();
        stage.Run(0.5);
        // Drops what was recorded before, including the half second just run, so that only the
        // sound of the action is judged.
        recorder.Stereo.Clear();
        play();
        // The span looks straight into the list's storage, so no frame may run and add samples
        // until the file is written.
        var heard = CollectionsMarshal.AsSpan(recorder.Stereo);
        Print(name, heard);
        // The name becomes the file's name, so it must be valid as one and differ from the others.
        WaveFile.Write(Path.Combine(Folder, name + ".wav"), heard);
    }

    private static void Print(string name, ReadOnlySpan<float> heard)
    {
        var moments = Loudness.OfEach(Moment, heard);
        // Takes the loudness of each run of five successive moments, so that softest and loudest
        // mean something that lasts. Ten moments give six runs, from 0..5 to 5..10. With fewer
        // than five the list is empty and Min throws.
        var held = moments.Skip(MomentsHeld - 1).Select((_, i) => Loudness.OfAll(moments[i..(i + MomentsHeld)])).ToList();
        // Starts just above zero, as the logarithm of a silent recording's peak would be minus
        // infinity.
        var peak = 1e-6f;
        foreach (var sample in heard)
            peak = Math.Max(peak, MathF.Abs(sample));
        // The cast avoids whole-number division, which would give 0 unless every moment was
        // silent: 3 of 48 print as 6%.
        var silent = moments.Count(static loudness => loudness < -60) / (float)moments.Length;
        Console.WriteLine(
            $"{name, -28}{Loudness.OfAll(moments), 8:0.0}{held.Min(), 9:0.0}{held.Max(), 9:0.0}{Decibels.FromGain(peak), 9:0.0}{silent, 8:0%}"
        );
    }
}
