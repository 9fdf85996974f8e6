namespace Quarnby.Content;

/// <summary>What the walls of a room look like.</summary>
internal sealed record Walls(Finish Paint)
{
    /// <summary>Panels, tiles or another paint up to the waist, under a rail.</summary>
    public Finish? Dado { get; init; }

    /// <summary>Upright stripes of a wallpaper.</summary>
    public Finish? Stripes { get; init; }

    /// <summary>The north wall alone has this paint.</summary>
    public Finish? Accent { get; init; }

    /// <summary>Skirting, cornice and the frames of doors and windows.</summary>
    public Finish Trim { get; init; } = Finish.Of("#F2EEE4", 0.2f);
    public Finish Ceiling { get; init; } = Finish.Of("#FFF0D6", 0);
}
