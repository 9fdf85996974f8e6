/*
 * Checks the route of MapNavPathProvider at intervals of real time, and shows, rebuilds or hides
 * one mesh accordingly. The route's version is compared with the one last drawn, so a route that
 * is visible and unchanged costs no rebuild.
 */
namespace Quarnby;

/// <summary>Draws the route on the ground while the first-time guide runs, so that a new player needn't look at the minimap.</summary>
public sealed partial class WorldRoutePathRenderer : Manager<WorldRoutePathRenderer>
{
    private const int NoVersion = -1;

    public bool ftueOnly = true;
    public float minPathLength = 25;
    public Color lineColor = new(0.2f, 0.6f, 1, 0.55f);
    public Material lineMaterial = Material.Unlit;

    /// <summary>Real seconds.</summary>
    public float updateInterval = 0.3f;

    private ModelRenderer _renderer = null!;
    private double _nextUpdate;
    private int _drawnVersion = NoVersion;

    public bool IsVisible => _renderer.IsEnabled;

    /// <summary>In the world's axes.</summary>
    public Mesh Mesh { get; } = new("WorldRoutePath", [], []);

    /// <summary>
    /// Without an FtueManager the comparison is null == false, which is false, so nothing is drawn
    /// while ftueOnly is set.
    /// </summary>
    private bool IsWanted => !ftueOnly || FtueManager.Instance?.IsFtueCompleted() == false;

    protected override void Created()
    {
        // The vertices are world positions, so a moved, turned or scaled node would draw the route
        // in the wrong place.
        Node.SetPlace(Vector3.Zero, Quaternion.Identity);
        Node.LocalScale = Vector3.One;
        _renderer = Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (Model.Of(Mesh), lineMaterial, false));
        SetVisible(false);
    }

    protected override void LateFrame()
    {
        if (Time.RealNow < _nextUpdate)
            return;
        _nextUpdate = Time.RealNow + updateInterval;
        if (MapNavPathProvider.Instance is not { HasPath: true } route || route.PathLength < minPathLength || !IsWanted)
        {
            SetVisible(false);
            _drawnVersion = NoVersion;
        }
        else if (route.PathVersion != _drawnVersion || !IsVisible)
        {
            _drawnVersion = route.PathVersion;
            // A failed rebuild hides the renderer, and being hidden makes the next check try again
            // even at the same version.
            SetVisible(Rebuild(route.WorldWaypoints));
        }
    }

    public void SetVisible(bool isVisible) => _renderer.IsEnabled = isVisible;
}
