namespace Quarnby;

/// <summary>What the panel shows of an interior before anybody has entered it.</summary>
public sealed record FlatPreview(Func<Sprite> Draw, int SquareMetres);
