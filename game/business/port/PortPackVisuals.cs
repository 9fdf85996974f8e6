namespace Quarnby;

/// <summary>Packs for show. The one that flies into a vehicle is still missing.</summary>
[Pending]
public static class PortPackVisuals
{
    /// <summary>None where the good has no pack. Without a parent a save would take it for a loose good.</summary>
    public static CargoPack? SpawnDecor(ResourceType type, Vector3 position, Quaternion rotation, Node parent)
    {
        if (CargoPackCatalog.Instance.GetPrefab(type) is not { } template || template.Get<CargoPack>() is null)
            return null;
        var pack = template.Copy(position: position, rotation: rotation).Get<CargoPack>()!;
        MakeDecor(pack);
        pack.Node.SetParent(parent);
        return pack;
    }

    /// <summary>It touches nothing, and can't be picked up.</summary>
    public static void MakeDecor(CargoPack? pack)
    {
        if (pack is null)
            return;
        Carrying.Lift(pack.Node);
        pack.MarkAsLoaded(true);
    }
}
