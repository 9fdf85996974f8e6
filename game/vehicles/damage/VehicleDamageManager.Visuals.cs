/*
 * Writes a vehicle's dents, wear and paint into the shader values of each body renderer.
 * ApplyVisual does all three and reuses the cached VehicleVisual where it can; a change of
 * condition takes a shorter path that writes only scratches and dirt while the cached root lives.
 * Dents are stored in the vehicle's space and converted for each renderer on every call, so
 * ApplyVisual has to run again whenever _dents changes.
 */
namespace Quarnby;

// Hands dents, wear and paint to the shader of a vehicle's body.
public sealed partial class VehicleDamageManager
{
    private readonly Dictionary<string, VehicleVisual> _visuals = [];

    public void RefreshVisual(string id) => ApplyVisual(id, null);

    /// <param name="vehicleObject">None asks the garage for it.</param>
    public void ApplyVisual(string? id, Node? vehicleObject)
    {
        if (string.IsNullOrEmpty(id) || GetOrBuildVisual(id, vehicleObject ?? GarageManager.Instance?.GetVehicleById(id)) is not { } visual)
            return;
        // Without a paint manager the call below is skipped, and white with a blend of 0 stays in
        // force.
        var (color, blend) = (Color.White, 0f);
        VehiclePaintManager.Instance?.GetShaderPaint(id, out color, out blend);
        foreach (var renderer in visual.renderers)
        {
            // What lies on the road keeps the dents that it came off with.
            if (renderer.Node.IsBelow(visual.root))
                ShowDents(renderer, visual.root, _dents.GetValueOrDefault(id));
            renderer.OwnValues.Set("_VehiclePaintColor", color);
            renderer.OwnValues.Set("_VehiclePaintBlend", blend);
        }
        ShowWear(id, visual);
    }

    public VehicleVisual? GetOrBuildVisual(string id, Node? vehicleObject)
    {
        if (vehicleObject.Live is not { } root)
            return null;
        // A cached entry counts only for the same root node and while none of its renderers is
        // destroyed; otherwise it is searched anew and overwritten.
        if (_visuals.TryGetValue(id, out var known) && known.root == root && known.renderers.TrueForAll(static r => !r.IsDestroyed))
            return known;
        // Parts are looked up below the root, so the entry must exist before one comes off if a
        // later repair is to reach it.
        return _visuals[id] = new(
            root,
            root.GetAllInChildren<ModelRenderer>(evenInactive: true).FindAll(VehiclePaint.IsBodyRenderer),
            root.GetAllInChildren<VehicleDetachablePart>(evenInactive: true)
        );
    }

    public void ApplyToAllOwnedVehicles()
    {
        foreach (var id in GarageManager.Instance?.GetOwnedVehicleIds() ?? [])
            ApplyVisual(id, null);
    }

    private void HandleVehicleAdded(Node vehicle, int spotIndex) => ApplyVisual(VehicleIdentity.IdOf(vehicle), vehicle);

    /// <summary>Twice a second while driving.</summary>
    private void HandleConditionChanged(string id)
    {
        if (_visuals.GetValueOrDefault(id) is { root.IsDestroyed: false } visual)
            ShowWear(id, visual);
        else
            ApplyVisual(id, null);
    }

    private void ShowWear(string id, VehicleVisual visual)
    {
        // Without a condition manager the vehicle shows as unworn. At a condition of 0.5 the wear
        // is 0.5, which gives scratches of 0.65 and dirt of 1.1, cut to 1.
        var wear = 1 - (VehicleConditionManager.Instance?.GetCondition(id) ?? 1);
        foreach (var renderer in visual.renderers)
        {
            renderer.OwnValues.Set("_VehicleScratch", Maths.Clamp01(wear * scratchPerWear));
            renderer.OwnValues.Set("_VehicleDirt", Maths.Clamp01(wear * dirtPerWear));
        }
    }

    private static void ShowDents(ModelRenderer renderer, Node root, DentState? dents)
    {
        Span<Vector4> places = stackalloc Vector4[MaxDents];
        Span<Vector4> pushes = stackalloc Vector4[MaxDents];
        var (node, count) = (renderer.Node, dents?.count ?? 0);
        // Radius and depth must be in the renderer's units: at a scale of 0.5 a radius of 0.45
        // becomes 0.9. Only X is read, so an even scale is assumed, and one near zero counts as 1
        // to avoid a huge quotient.
        var scale = MathF.Abs(node.Scale.X) is >= 1e-5f and var wide ? 1 / wide : 1;
        for (var i = 0; i < count; i++)
        {
            var (place, push) = (dents!.posRadius[i], dents.dirDepth[i]);
            // From the vehicle's space to the world by the root's rotation, then into the
            // renderer's own space.
            var direction = node.DirectionToLocal(Vector3.Transform(push.AsVector3(), root.Rotation));
            places[i] = new(node.ToLocal(root.ToWorld(place.AsVector3())), place.W * scale);
            pushes[i] = new(Maths.DirectionOf(direction), push.W * scale);
        }
        renderer.OwnValues.Set("_DentPosRadius", places);
        renderer.OwnValues.Set("_DentDirDepth", pushes);
        renderer.OwnValues.Set("_DentCount", count);
    }
}
