namespace Quarnby.Engine;

internal enum AtlasPage : byte
{
    None,
    Masks,
    Colors,
}
