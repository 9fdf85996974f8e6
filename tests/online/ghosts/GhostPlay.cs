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

    /// <summary>The uppermost nodes below the root that are shown and have this in their name.</summary>
    protected static List<Node> Shown(Node root, string name)
    {
        List<Node> shown = [];
        foreach (var child in root.Children)
            if (child is { IsActiveInTree: true, IsDestroyed: false })
                shown.AddRange(child.Name.Contains(name) ? [child] : Shown(child, name));
        return shown;
    }

    protected static bool IsSolid(Node ghost) =>
        ghost.GetAllInChildren<Collider>().Exists(static c => c is { IsEnabled: true, IsTrigger: false });
}
