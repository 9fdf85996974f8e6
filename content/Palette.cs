namespace Quarnby.Content;

/// <summary>
/// What things are made of. Saturated colours belong to what the player uses; ground and town stay quiet, so that it
/// stands out.
/// </summary>
public static class Palette
{
    public static readonly Finish Concrete = Finish.Of("#B9B2A4");
    public static readonly Finish Plinth = Finish.Of("#9A9184");
    public static readonly Finish Steel = Finish.Of("#8E9498", 0.35f);
    public static readonly Finish DarkSteel = Finish.Of("#34373B", 0.25f);
    public static readonly Finish Chrome = Finish.Of("#C9CED1", 0.75f);
    public static readonly Finish Rubber = Finish.Of("#26272A", 0.12f);
    public static readonly Finish Plastic = Finish.Of("#2B2D30", 0.3f);
    public static readonly Finish Wood = Finish.Of("#B48B5E", 0.1f);
    public static readonly Finish Glass = Finish.Of("#27363F", 1).Flat;

    public static readonly Finish Red = Finish.Of("#C8452F", 0.45f);
    public static readonly Finish Orange = Finish.Of("#E0752D", 0.45f);
    public static readonly Finish Yellow = Finish.Of("#E8A92E", 0.45f);
    public static readonly Finish Teal = Finish.Of("#2F7F83", 0.45f);
    public static readonly Finish Blue = Finish.Of("#3D6E9E", 0.45f);
    public static readonly Finish Cream = Finish.Of("#EFE3C8", 0.45f);
    public static readonly Finish White = Finish.Of("#F2EEE4", 0.45f);

    /// <summary>The warm light of a lamp at night.</summary>
    public static readonly Finish Lit = Finish.Of("#FFE2A8") with { Glow = 1 };

    /// <summary>Red lamps on high things, for whoever flies by.</summary>
    public static readonly Finish Warning = new Finish(Color.Hex("#E2402C"), 0.5f, Glow: 1).Flat;

    /// <summary>The same colour, which the owner's paint replaces.</summary>
    public static Finish Painted(this Finish finish) => finish with { Gloss = 0.5f, Paint = 1 };
}
