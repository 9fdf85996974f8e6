namespace Quarnby;

/// <summary>On the template of a detail layer: another template is drawn in its places.</summary>
public sealed class KelvaneTerrainDetailOverride : Component
{
    public Node? overrideTemplate;
}
