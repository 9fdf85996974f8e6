namespace Quarnby.Staging;

// How a player gets from one place to another.
public sealed partial class Stage
{
    private const float MousePixelsPerTurn = 700;

    /// <summary>
    /// Walks straight to a place, looking there with the mouse and running with the keys, and stops. Fails with where it got
    /// stuck.
    /// </summary>
    public void WalkTo(float x, float z, float within = 1)
    {
        var player = Scenes.FindTagged("Player") ?? throw new StageException("There is no player to walk.");
        Vector3 Way() => new Vector3(x, 0, z) - (player.Position with { Y = 0 });
        var (nearest, waited) = (float.MaxValue, 0.0);
        Input.FeedKey(Key.W, down: true);
        try
        {
            while (Way().Length() > within)
            {
                Input.FeedKey(Key.LeftShift, down: Way().Length() > 4);
                var turn = Maths.DeltaAngle(Maths.HeadingOf(Camera.Main?.Node.Forward ?? player.Forward), Maths.HeadingOf(Way()));
                if (MathF.Abs(turn) > 2) Input.FeedMouse(Input.MousePosition, new(Math.Clamp(turn / 360 * MousePixelsPerTurn, -60, 60), 0));
                Step();
                if (Way().Length() < nearest - 0.05f) (nearest, waited) = (Way().Length(), 0);
                else if ((waited += Frame) > 4) throw new StageException($"On the way to ({x}, {z}) the player is stuck at {player.Position}.");
            }
        }
        finally
        {
            Input.FeedKey(Key.W, down: false);
            Input.FeedKey(Key.LeftShift, down: false);
        }
        Run(0.5);
    }
}
