namespace Quarnby.Engine;

internal enum AtlasPage : byte
{
    None,
    Masks,
    Colors,

    /// <summary>Not in the atlas: the sprite has a texture of its own.</summary>
    Own,
}
