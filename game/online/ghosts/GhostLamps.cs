namespace Quarnby;

/// <summary>The head and tail lamps of a ghost. Nobody tells of the switches: they come on at dusk, while it is driven.</summary>
public sealed class GhostLamps : Component
{
    public List<LampSource> beams = [];
    public List<ModelRenderer> glasses = [];

    public void Switch(bool isDriven)
    {
        float? brightness = isDriven ? null : 0;
        foreach (var beam in beams)
            beam.Strength = brightness;
        foreach (var glass in glasses)
            glass.Glow = brightness;
    }
}
