/*
 * Puts the hitch of a trailer or vehicle on one common layer, and checks that this layer may touch
 * itself. Both Ensure methods find the attacher and leave the rest to Fix; GameTrailer calls the
 * one for trailers when it is created.
 */
namespace Quarnby;

/// <summary>Sees to it that the hitches of vehicles and trailers can meet at all.</summary>
public static class TrailerHitchLayerGuard
{
    public const string HitchLayerName = "Ignore Raycast";
    public const int HitchLayer = Layers.IgnoreRaycast;

    private static bool s_isMatrixChecked;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_isMatrixChecked = false;

    public static void EnsureTrailer(Veltra_TrailerController trailer) =>
        Fix(trailer.attacher.Live ?? trailer.Node.GetInChildren<Veltra_TrailerAttacher>(evenInactive: true), trailer.Node.Name);

    public static void EnsureVehicle(Veltra_CarController vehicle) => Fix(GameTrailer.FindHitch(vehicle), vehicle.Node.Name);

    private static void Fix(Veltra_TrailerAttacher? attacher, string owner)
    {
        // An owner without an attacher is passed over in silence, and doesn't use up the check of
        // the matrix.
        if (attacher is not { Node: var node })
            return;
        if (!s_isMatrixChecked && !Layers.Touch(HitchLayer, HitchLayer))
            Log.Error(
                $"[TrailerHitchLayerGuard] Пара '{HitchLayerName}' × '{HitchLayerName}' ОТКЛЮЧЕНА в Physics → Layer Collision Matrix — прицепы не будут цепляться. Включи пару в Project Settings → Physics."
            );
        // Set whatever the outcome, so a disabled pair is reported once per start and not for
        // every hitch.
        s_isMatrixChecked = true;
        if (node.Layer == HitchLayer)
            return;
        Log.Warning(
            $"[TrailerHitchLayerGuard] '{owner}': атачер '{node.Name}' был на слое '{Layers.NameOf(node.Layer)}' — переведён на '{HitchLayerName}', иначе триггеры сцепки не встречаются. Исправь префаб (Quarnby → Trailers, автофикс слоёв атачеров).",
            attacher
        );
        node.Layer = HitchLayer;
    }
}
