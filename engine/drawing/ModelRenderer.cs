namespace Quarnby.Engine;

/// <summary>Shows a model at its node's place.</summary>
public class ModelRenderer : Component, IDrawSource
{
    private Model? _measured;
    private ValueSet? _ownValues;
    private DentedMeshes? _dented;
    private long _lastSeen = -10;
    private int _placeVersion = -1,
        _meshVersion;
    private Matrix4x4 _matrix;
    private Vector3 _centre;
    private float _radius;

    public Model? Model { get; set; }
    public Material Material { get; set; } = Material.Standard;

    /// <summary>Colour of the parts that take paint; none leaves the model's own.</summary>
    public Color? Paint { get; set; }

    /// <summary>Brightness of lamps and windows, 0 off to 1 on; none follows <see cref="Daylight.Lamps"/>.</summary>
    public float? Glow { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>Something else draws the model in its place; the renderer still darkens the ground below it.</summary>
    public bool IsHidden { get; set; }

    /// <summary>How instances made from this renderer change their level of detail. The renderer itself always switches at once.</summary>
    public LodFadeMode FadeMode { get; set; }

    /// <summary>The share of a level's range in which such instances fade.</summary>
    public float FadeWidth { get; set; }

    /// <summary>They fade over time instead.</summary>
    public bool AnimatesFade { get; set; }

    /// <summary>Shader values that go before those of the material. Copies of the node share them until one changes its own.</summary>
    public ValueSet? Values { get; set; }

    /// <summary>Whether a camera saw it in the last frame.</summary>
    public bool IsVisible => Renderer.FrameNumber - _lastSeen <= 1;

    public Bounds WorldBounds => Model?.Bounds.Through(Node.Matrix) ?? Bounds.Around(Node.Position, default);

    /// <summary>The values of this renderer alone, to be changed.</summary>
    public ValueSet OwnValues
    {
        get
        {
            if (_ownValues is null || Values != _ownValues)
                Values = _ownValues = Values?.Copy() ?? new();
            return _ownValues;
        }
    }

    protected internal override void Activated() => DrawSources.Add(this);

    protected internal override void Deactivated() => DrawSources.Remove(this);

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (Model is not { } model || (view.IsShadow && (IsHidden || !CastsShadow)))
            return;
        if (_placeVersion != Node.PlaceVersion || _measured != model || _meshVersion != model.Levels[0].Version)
            Measure(model);
        if (!view.Sees(_centre, _radius))
            return;
        var distance = view.DistanceTo(_centre);
        if (!view.Shows(Node.Layer, distance))
            return;
        var level = view.LevelOf(model, Math.Max(0, distance - (_radius / 2)));
        if (level < 0)
            return;
        if (!view.IsShadow)
            _lastSeen = Renderer.FrameNumber;
        if (IsHidden)
        {
            list.Standing.Add((model.Levels[level], new(_matrix, null, 0)));
            return;
        }
        AddMesh(
            list,
            view,
            view.IsShadow ? model.Levels[level] : WithDents(model.Levels[level], level),
            new Instance(_matrix, Paint, Glow ?? Daylight.Lamps),
            distance
        );
    }

    private protected virtual void AddMesh(DrawList list, View view, Mesh mesh, Instance instance, float distance) =>
        list.Add(mesh, Material, instance, distance, Values is { IsEmpty: false } ? Values : null);

    private Mesh WithDents(Mesh mesh, int level)
    {
        if (Material.Kind != MaterialKind.Body || Values is null)
            return mesh;
        var count = Values.Float("_DentCount");
        if (count < 1)
            return mesh;
        var dents = Values.Array("_DentPosRadius");
        return (_dented ??= new()).Of(mesh, level, dents[..Math.Min((int)count, dents.Length)]);
    }

    private void Measure(Model model)
    {
        _matrix = Node.Matrix;
        _placeVersion = Node.PlaceVersion;
        _measured = model;
        _meshVersion = model.Levels[0].Version;
        (_centre, _radius) = SphereAround(model, _matrix);
    }

    internal static (Vector3 Centre, float Radius) SphereAround(Model model, in Matrix4x4 matrix)
    {
        var bounds = model.Bounds;
        var scale = MathF.Max(
            new Vector3(matrix.M11, matrix.M12, matrix.M13).Length(),
            MathF.Max(new Vector3(matrix.M21, matrix.M22, matrix.M23).Length(), new Vector3(matrix.M31, matrix.M32, matrix.M33).Length())
        );
        return (Vector3.Transform(bounds.Centre, matrix), bounds.Size.Length() / 2 * scale);
    }
}
