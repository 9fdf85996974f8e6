namespace Quarnby;

/// <summary>The column of liquid in a sight glass.</summary>
public sealed class RefineryTankLevelVisual : RefineryVisual
{
    public RefineryWorldStatusUI.SignMode mode = RefineryWorldStatusUI.SignMode.Product;
    public ResourceType product = ResourceType.Gasoline;

    /// <summary>As high as for a full tank, with its origin at its foot.</summary>
    public Node? liquid;
    public float minScaleY = 0.02f;

    /// <summary>Heights of the glass a second.</summary>
    public float lerpSpeed = 1.5f;

    private float _fullScaleY = 1;
    private float _current,
        _target;

    protected override void Created() => _fullScaleY = liquid?.LocalScale.Y ?? 1;

    protected override void Activated()
    {
        base.Activated();
        Apply(_target);
    }

    protected override void Frame()
    {
        if (_current != _target)
            Apply(Maths.MoveTowards(_current, _target, lerpSpeed * Time.Delta));
    }

    protected override void Show(RefineryController plant) =>
        _target =
            mode == RefineryWorldStatusUI.SignMode.Crude
                ? RefineryEconomy.Share(plant.CrudeUnits, plant.CrudeCapacity)
                : RefineryEconomy.Share(plant.GetLine(product)?.stored ?? 0, plant.ProductCapacity);

    private void Apply(float fill)
    {
        _current = fill;
        if (liquid.Live is { } column)
            column.LocalScale = column.LocalScale with { Y = _fullScaleY * MathF.Max(fill, minScaleY) };
    }
}
