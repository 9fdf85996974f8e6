namespace Quarnby;

[Pending]
public sealed class SkinCatalog
{
    public static SkinCatalog? Instance => null;

    public SkinData? GetById(string? skinId) => null;
}
