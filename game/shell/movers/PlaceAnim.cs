namespace Quarnby;

/// <summary>Shifts the <see cref="Stripes"/> of its renderer in any direction, while somebody sees them.</summary>
public sealed class PlaceAnim : Component
{
    public float speed = 1;
    public Vector2 direction = Vector2.UnitX;

    private ModelRenderer? meshRenderer;
    private Vector2 currentOffset;

    protected override void Created() => meshRenderer = Get<ModelRenderer>();

    protected override void Started()
    {
        if (meshRenderer is not null)
            currentOffset = Stripes.OffsetOf(meshRenderer.Material);
    }

    protected override void Frame()
    {
        if (meshRenderer.Live is not { IsVisible: true } seen)
            return;
        currentOffset += direction * (speed * Time.Delta);
        Stripes.Shift(seen, currentOffset);
    }
}
