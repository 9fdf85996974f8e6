namespace Quarnby;

/// <summary>Packs for show.</summary>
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

    /// <summary>It touches nothing, can't be picked up, and the guide doesn't hear of it.</summary>
    public static void MakeDecor(CargoPack? pack)
    {
        if (pack is null)
            return;
        Carrying.Lift(pack.Node);
        pack.Get<FtueBarrelSpawnNotifier>()?.IsEnabled = false;
        pack.MarkAsLoaded(true);
    }

    /// <summary>A copy of a pack that is loaded already flies to it; the pack itself is seen when the copy has landed.</summary>
    public static void FlyGhostInto(Vector3 from, CargoPack? target, float jumpPower, float seconds)
    {
        if (target.Live is not { Node.Scene: { } scene } pack)
            return;
        var flight = scene.Add("PackFlight");
        if (SpawnDecor(pack.CargoType, from, pack.Node.Rotation, flight) is not { } ghost)
        {
            flight.Destroy();
            return;
        }
        var renderers = pack.Node.GetAllInChildren<ModelRenderer>(evenInactive: true);
        SetRenderers(renderers, false);
        ghost.Node.JumpTo(pack.Node.Position, jumpPower, seconds).With(Ease.OutQuad).Then(Land);

        void Land()
        {
            SetRenderers(renderers, true);
            flight.Destroy();
        }
    }

    public static void SetRenderers(IEnumerable<ModelRenderer>? renderers, bool isEnabled)
    {
        foreach (var renderer in renderers ?? [])
            renderer.Live?.IsEnabled = isEnabled;
    }
}
