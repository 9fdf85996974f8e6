using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Runs, walks and jumps at one kind of solid thing after the other, and wants to get away again.</summary>
internal sealed class WildWalker : WildPlayer
{
    public static readonly string[] Worlds = ["new", "built"];

    private const double PlaysFor = 7,
        GivesUpAfter = 60;

    /// <summary>Metres from a thing at which he begins, and from where he was that count as away.</summary>
    private const float Near = 3.5f,
        Away = 6;

    /// <summary>Metres in a frame: what nobody runs, jumps or climbs, and from where on the game has put him elsewhere.</summary>
    private const float Thrown = 0.4f,
        PutElsewhere = 2;

    /// <summary>Degrees a second.</summary>
    private const float Turns = 140;

    /// <summary>Metres below the ground of a step or a kerb.</summary>
    private const float Sunk = 0.15f;

    private static readonly List<Collider> Touched = [];
    private static readonly List<RayHit> Passed = [];

    private readonly HeightGrid _ground = Resources.Load<HeightGrid>("world/heights")!;
    private readonly Node _player = Scenes.FindTagged("Player")!;
    private readonly List<List<Collider>> _kinds;
    private readonly WildView _view;
    private Vector3 _before,
        _goal;
    private Vector2 _wantedLook;
    private int _next;

    public WildWalker(Stage stage, int seed, string world)
        : base(stage, seed)
    {
        if (world == "built")
            WholeCompany.Grow(stage);
        Scenes.Find<NearbySolids>()!.PutUpAll();
        _view = new(Tell);
        _kinds =
        [
            .. Scenes
                .FindAll<Collider>()
                .Where(solid =>
                    IsWall(solid)
                    && solid.Node.Layer != Layers.IgnoreRaycast
                    && _ground.Contains(solid.Bounds.Centre.X, solid.Bounds.Centre.Z)
                )
                .GroupBy(static solid => solid.Node.Name)
                .OrderBy(static kind => kind.Key, StringComparer.Ordinal)
                .Select(static kind => kind.ToList()),
        ];
        _next = seed * _kinds.Count / 2;
    }

    protected override string Begin()
    {
        while (true)
        {
            var kind = _kinds[_next++ % _kinds.Count];
            for (var i = 0; i < 30; i++)
            {
                var thing = kind[Dice.Next(kind.Count)];
                if (thing.IsDestroyed || FindPlaceAt(thing.Bounds) is not { } place)
                    continue;
                _player.Get<ThirdPersonController>()!.HardStop();
                _player.SetPlace(place, Quaternion.Identity);
                Stage.RunFrames(8);
                _before = _player.Position;
                _goal = thing.Bounds.Centre;
                return $"{thing.Node.Name} at {place:0.0}";
            }
        }
    }

    protected override void PlayRound()
    {
        for (var end = Time.Now + PlaysFor; Time.Now < end; )
        {
            var heading = Dice.Next(3) > 0 ? Maths.HeadingOf(_goal - _player.Position) + Dice.Next(-40, 40) : Dice.Next(360);
            _wantedLook = new(heading, Dice.Next(-25, 45));
            Press(0.15 + Dice.NextDouble(), [.. PressAnything()]);
        }
        var from = _player.Position;
        for (var end = Time.Now + GivesUpAfter; Time.Now < end; )
        {
            _wantedLook = new(Dice.Next(360), 0);
            Press(0.4, Key.W, Key.LeftShift);
            Press(1, Key.W, Key.LeftShift, Key.Space);
            if (Vector3.Distance(from, _player.Position) > Away)
                return;
        }
        Tell("stuck for good", $"at {from:0.0}");
    }

    private IEnumerable<Key> PressAnything()
    {
        yield return Dice.Next(7) > 0 ? Key.W : Key.S;
        if (Dice.Next(3) > 0)
            yield return Key.LeftShift;
        if (Dice.Next(5) < 1)
            yield return Dice.Next(2) > 0 ? Key.A : Key.D;
        if (Dice.Next(2) > 0)
            yield return Key.Space;
    }

    private void Turn()
    {
        var (view, most) = (_player.Get<ThirdPersonController>()!, Turns * Time.Delta);
        view.SetCameraOrientation(
            view.CameraYaw + Math.Clamp(Maths.DeltaAngle(view.CameraYaw, _wantedLook.X), -most, most),
            Maths.MoveTowards(view.CameraPitch, _wantedLook.Y, most)
        );
    }

    /// <summary>A key that is let go is heard in the next frame.</summary>
    private void Press(double seconds, params Key[] keys)
    {
        Hold(seconds, keys);
        Watch();
    }

    protected override void Watch()
    {
        Turn();
        base.Watch();
        var (before, now) = (_before, _player.Position);
        _before = now;
        var way = now - before;
        _view.Look();
        if (way.Length() > PutElsewhere)
            return;
        var where = $"from {before:0.00} to {now:0.00}";
        if (_ground.HeightAt(now.X, now.Z) - now.Y > Sunk)
            Tell("under the ground", where);
        if (MathF.Max(way.Y, Maths.FlatDistance(before, now)) > Thrown)
            Tell("thrown", where);
        Physics.RaycastAll(before + Vector3.UnitY, way, Passed, way.Length());
        if (Passed.Find(static hit => IsWall(hit.Collider)).Collider is { } wall)
            Tell($"through a {wall.Node.Name}", where);
    }

    private Vector3? FindPlaceAt(Bounds thing)
    {
        var (x, z) = (Between(thing.Min.X, thing.Max.X), Between(thing.Min.Z, thing.Max.Z));
        var place = new Vector3(x, _ground.HeightAt(x, z) + 0.05f, z);
        for (var height = 0.36f; height < 1.7f; height += 0.3f)
        {
            Physics.OverlapSphere(place + new Vector3(0, height, 0), 0.32f, Touched);
            if (Touched.Exists(static solid => solid is not TerrainCollider))
                return null;
        }
        return place.Y > 0 && !IsClosedIn(place + Vector3.UnitY) ? place : null;

        float Between(float min, float max) => Maths.Lerp(min - Near, max + Near, Dice.NextSingle());
    }

    /// <summary>In a booth that nobody gets into.</summary>
    private static bool IsClosedIn(Vector3 place) =>
        Enumerable.Range(0, 8).All(turn => Physics.Raycast(place, Vector3.Transform(Vector3.UnitZ, Maths.Yaw(45 * turn)), Near));

    private static bool IsWall(Collider solid) => solid is not (TerrainCollider or Walker) && !solid.IsTrigger && solid.Body is null;
}
