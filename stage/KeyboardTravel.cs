namespace Quarnby.Staging;

/// <summary>Walks and drives with nothing but keys, which are tapped where a stick would be half pushed.</summary>
internal sealed class KeyboardTravel(Stage stage) : TravelControls(stage)
{
    private const float Sideways = 0.38f;

    private float _steering,
        _throttle,
        _brake;

    public override void Walk(Vector2 way)
    {
        var least = Math.Max(0.01f, way.Length() * Sideways);
        Input.FeedKey(Key.W, way.Y > least);
        Input.FeedKey(Key.S, way.Y < -least);
        Input.FeedKey(Key.D, way.X > least);
        Input.FeedKey(Key.A, way.X < -least);
    }

    public override void Steer(float right)
    {
        var isDown = Taps(ref _steering, Math.Abs(right));
        Input.FeedKey(Key.D, isDown && right > 0);
        Input.FeedKey(Key.A, isDown && right < 0);
    }

    public override void Pedals(float throttle, float brake)
    {
        Input.FeedKey(Key.W, Taps(ref _throttle, throttle));
        Input.FeedKey(Key.S, Taps(ref _brake, brake));
    }

    /// <summary>True in this share of the frames.</summary>
    private static bool Taps(ref float owed, float share)
    {
        owed = share > 0 ? owed + Math.Min(1, share) : 0;
        if (owed < 0.5f)
            return false;
        owed--;
        return true;
    }
}
