namespace Quarnby.Engine;

/// <summary>One look at the world: from a camera, or from the sun for its shadows. Decides what is in it and how fine.</summary>
public sealed class View
{
    /// <summary>A model whose size is less than this share of its distance isn't drawn.</summary>
    public const float SmallestShare = 0.003f;

    private readonly HiddenSpace _hidden = new();
    private readonly Vector4[] _planes = new Vector4[5];
    private float _detail = 1;

    /// <summary>Levels of detail are chosen by the distance from here, in shadow views too.</summary>
    internal Vector3 Eye { get; private set; }
    internal Matrix4x4 ToScreen { get; private set; }
    internal bool IsShadow { get; private set; }

    /// <summary>Nothing farther away is in the view.</summary>
    internal float Reach { get; private set; }

    internal ReadOnlySpan<Vector4> Planes => _planes;
    internal int Layers { get; private set; } = -1;
    internal float[]? LayerReach { get; private set; }

    /// <summary>Directions along the picture, for what faces the camera.</summary>
    internal Vector3 Right { get; private set; }
    internal Vector3 Up { get; private set; }
    internal Vector3 Forward { get; private set; }

    /// <summary>From a camera; <paramref name="halfHeight"/> is half the picture's height at one metre.</summary>
    internal void Set(in Matrix4x4 place, in Matrix4x4 toScreen, float reach, float halfHeight)
    {
        Eye = place.Translation;
        ToScreen = toScreen;
        Reach = reach;
        IsShadow = false;
        Right = new(place.M11, place.M12, place.M13);
        Up = new(place.M21, place.M22, place.M23);
        Forward = new(place.M31, place.M32, place.M33);
        _detail = halfHeight / 0.577f / Math.Max(0.05f, GraphicsSettings.DetailBias);
        TakePlanes();
        _hidden.Clear();
    }

    /// <summary>From now on, what large buildings hide doesn't count as seen.</summary>
    internal void LeaveOutHidden() => _hidden.Find(this);

    internal void SetLayers(int layers, float[]? reach) => (Layers, LayerReach) = (layers, reach);

    /// <summary>From the sun, for what stands in this box of the world.</summary>
    internal void SetShadow(View camera, in Matrix4x4 toMap, float reach)
    {
        Eye = camera.Eye;
        ToScreen = toMap;
        Reach = reach;
        IsShadow = true;
        _detail = camera._detail;
        Layers = -1;
        LayerReach = null;
        TakePlanes();
    }

    private void TakePlanes()
    {
        var m = ToScreen;
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        _planes[0] = w + x;
        _planes[1] = w - x;
        _planes[2] = w + y;
        _planes[3] = w - y;
        _planes[4] = IsShadow ? z : w - z;
        for (var i = 0; i < 5; i++)
            _planes[i] /= Math.Max(1e-9f, new Vector3(_planes[i].X, _planes[i].Y, _planes[i].Z).Length());
    }

    /// <summary>Whether a large building hides all of the sphere.</summary>
    public bool Hides(Vector3 centre, float radius) => _hidden.Holds(centre, radius);

    public bool Sees(Vector3 centre, float radius) => SpaceInside(centre, radius) > -radius;

    /// <summary>How far the centre lies inside the view, negative outside; at least <paramref name="radius"/> means wholly inside.</summary>
    internal float SpaceInside(Vector3 centre, float radius)
    {
        var point = new Vector4(centre, 1);
        var least = Reach - Vector3.Distance(centre, Eye);
        if (least < -radius)
            return least;
        foreach (var plane in _planes)
        {
            var inside = Vector4.Dot(plane, point);
            if (inside < least)
                least = inside;
        }
        return least > -radius && _hidden.Holds(centre, radius) ? -radius : least;
    }

    public float DistanceTo(Vector3 centre) => Vector3.Distance(centre, Eye);

    /// <summary>The level of detail at a distance, or −1 where the model has vanished.</summary>
    public int LevelOf(Model model, float distance)
    {
        var seen = distance * _detail;
        if (model.VanishAt > 0 && seen > model.VanishAt)
            return -1;
        // Smaller than a pixel or two, it would only flicker.
        if (model.Size < seen * SmallestShare)
            return -1;
        var level = 0;
        while (level < model.SwitchAt.Length && seen > model.SwitchAt[level])
            level++;
        // Nobody sees the fine parts of a shadow.
        if (IsShadow)
            level++;
        return Math.Min(level, model.Levels.Length - 1);
    }

    internal bool Shows(int layer, float distance) =>
        (Layers & (1 << layer)) != 0
        && (distance < GraphicsSettings.DrawDistance || (GraphicsSettings.DrawDistanceLayers & (1 << layer)) == 0)
        && (LayerReach is null || LayerReach[layer] <= 0 || distance < LayerReach[layer]);
}
