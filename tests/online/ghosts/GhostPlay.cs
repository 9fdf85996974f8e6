using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>A new game, whose player stands on an open road outside every safe zone.</summary>
public abstract class GhostPlay : IDisposable
{
    protected Stage Stage { get; } = Stage.NewGame();

    /// <summary>On the road, ten metres east of the player.</summary>
    protected Vector3 Road { get; } = Ground(1250, 342);

    protected static Node Player => LocalPlayerRig.PlayerTransform!;

    protected GhostPlay()
    {
        Player.Position = Ground(1240, 343) + new Vector3(0, 0.1f, 0);
        Stage.Run(0.6);
    }

    public void Dispose()
    {
        Stage.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static Vector3 Ground(float x, float z)
    {
        Assert.True(Physics.Raycast(new(x, 100, z), -Vector3.UnitY, out var ground, layers: GhostGround.GroundMask));
        return ground.Point;
    }

    /// <summary>Part of the name of a node below it that is shown.</summary>
    protected static List<Node> Shown(Node root, string name) =>
        [.. root.Children.ToList().Where(static n => n.IsActiveInTree && !n.IsDestroyed).SelectMany(n => n.Name.Contains(name) ? [n] : Shown(n, name))];

    protected static bool IsSolid(Node ghost) => ghost.GetAllInChildren<Collider>().Exists(static c => c is { IsEnabled: true, IsTrigger: false });
}
