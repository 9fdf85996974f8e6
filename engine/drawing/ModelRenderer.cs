namespace Quarnby.Engine;

/// <summary>Shows a model at its node's place.</summary>
public class ModelRenderer : Component
{
    public Model? Model { get; set; }

    /// <summary>Colour of the parts that take paint; none leaves the model's own.</summary>
    public Color? Paint { get; set; }

    /// <summary>Brightness of lamps and windows, 0 off to 1 on; night lights drive it.</summary>
    public float Glow { get; set; } = 1;

    public bool CastsShadow { get; set; } = true;

    public Bounds WorldBounds => Model?.Bounds.Through(Node.Matrix) ?? Bounds.Around(Node.Position, default);
}
