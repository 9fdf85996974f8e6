/*
 * Writes to the log only and changes nothing. Started describes the hitch's own layer, collider,
 * attacher and body, and the trigger methods then tell what enters and leaves, so that a failed
 * coupling can be traced to its side.
 */
namespace Quarnby;

/// <summary>Logs what a hitch is and what it meets. Every hitch has one, switched off until somebody looks for a fault.</summary>
public sealed class TrailerHitchProbe : Component
{
    private string Prefix => $"[HitchProbe:{Node.Name}]";

    /// <summary>
    /// Trailer parents are asked for first, so a hitch that has both above it counts as the
    /// trailer's.
    /// </summary>
    private string Side =>
        Node.GetInParents<Veltra_TrailerController>() is not null ? "прицеп"
        : Node.GetInParents<Veltra_CarController>() is not null ? "тягач"
        : "БЕСХОЗНЫЙ (ни тягач, ни прицеп!)";

    protected override void Started()
    {
        var collider = Get<Collider>();
        Log.Info(
            $"{Prefix} сторона={Side}, layer={Layers.NameOf(Node.Layer)}, "
                + $"collider={collider?.GetType().Name ?? "НЕТ!"}, isTrigger={collider is { IsTrigger: true }}, "
                + $"attacherEnabled={Get<Veltra_TrailerAttacher>() is { IsEnabled: true }}, "
                + $"bodyInParent={Node.GetInParents<Body>() is not null}",
            this
        );
    }

    protected override void TriggerEntered(Collider other)
    {
        if (!IsEnabled)
            return;
        // Looks only on the collider's own node; an attacher higher up counts as none.
        var isHitch = other.Get<Veltra_TrailerAttacher>() is not null ? "ДА ✅" : "нет";
        Log.Info($"{Prefix} ENTER ← '{other.Node.Name}' (layer={Layers.NameOf(other.Node.Layer)}, attacher={isHitch})", this);
    }

    protected override void TriggerLeft(Collider other)
    {
        if (IsEnabled)
            Log.Info($"{Prefix} EXIT → '{other.Node.Name}'", this);
    }
}
