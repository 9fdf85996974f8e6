namespace Quarnby;

/// <summary>Lets the <see cref="Stripes"/> of its renderer run. The shader does it wherever the material allows.</summary>
public sealed class TextureScrollX : Component
{
    /// <summary>Stripes a second.</summary>
    public float scrollSpeed = 1;

    private ModelRenderer? _renderer;
    private Vector2 offset;

    protected override void Created()
    {
        _renderer = Get<ModelRenderer>();
        if (_renderer?.Material.Values is { } values && values.Has(Stripes.ScrollSpeed))
        {
            if (!Maths.Approximately(values.Float(Stripes.ScrollSpeed), scrollSpeed))
                _renderer.OwnValues.Set(Stripes.ScrollSpeed, scrollSpeed);
            IsEnabled = false;
            return;
        }
        Log.Warning(
            $"[TextureScrollX] Материал '{_renderer?.Material.Name ?? "<null>"}' без _ScrollSpeedX — CPU-fallback. "
                + "Переведи его на Quarnby/ScrollingUnlitX (Tools → Quarnby → Convert TextureScrollX Materials)."
        );
        if (_renderer is not null)
            offset = Stripes.OffsetOf(_renderer.Material);
    }

    protected override void Frame()
    {
        if (_renderer.Live is not { } renderer)
            return;
        offset.X += scrollSpeed * Time.Delta;
        offset.X -= MathF.Floor(offset.X);
        Stripes.Shift(renderer, offset);
    }
}
