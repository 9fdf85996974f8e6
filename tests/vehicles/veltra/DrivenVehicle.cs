namespace Quarnby.Tests;

/// <summary>A vehicle of the game on a wide plain, with its engine running and the keyboard for a driver.</summary>
public sealed class DrivenVehicle : IDisposable
{
    private const float Step = 0.02f;

    private readonly Tests.Run _run = new(withGame: true);

    public Veltra_CarController Car { get; }
    public Node Node => Car.Node;
    public Body Body => Car.Rigid!;

    public DrivenVehicle(string model = "pickup", float tilt = 0)
    {
        var scene = _run.Scene;
        var ground = scene.Add("ground");
        ground.Rotation = Maths.FromAngles(tilt, 0, 0);
        ground.Add<BoxCollider>(static b => b.Fit(new(new(-5000, -1, -5000), new(5000, 0, 5000))));
        scene.Add("manager").Add<Veltra_SceneManager>();
        Car = Veltra.SpawnVeltra(Resources.Load<Node>("vehicles/" + model)!, default, ground.Rotation, true, true, true)!;
        // Nobody has got in, so it came parked.
        Car.IsEnabled = true;
        VeltraDrivetrainSleeper.SetDrivetrainActive(Car, true);
        Run(2);
    }

    public static void Run(float seconds) => Tests.Run.Frames((int)MathF.Round(seconds / Step));

    public static void Hold(Key key, float seconds)
    {
        Input.FeedKey(key, down: true);
        Run(seconds);
        Input.FeedKey(key, down: false);
    }

    /// <summary>Holds the key until something has happened; returns the seconds that it took.</summary>
    public static float HoldUntil(Key key, Func<bool> happened, float longest = 60)
    {
        Input.FeedKey(key, down: true);
        var seconds = 0f;
        for (; !happened() && seconds < longest; seconds += Step)
            Tests.Run.Frames(1);
        Input.FeedKey(key, down: false);
        return seconds;
    }

    /// <summary>Keeps the speed with the throttle alone.</summary>
    public void Cruise(float kmh, float seconds, Action? each = null)
    {
        for (; seconds > 0; seconds -= Step)
        {
            Input.FeedKey(Key.W, Car.speed < kmh);
            Tests.Run.Frames(1);
            each?.Invoke();
        }
        Input.FeedKey(Key.W, down: false);
    }

    public void Dispose() => _run.Dispose();
}
