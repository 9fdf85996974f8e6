namespace Quarnby;

/// <summary>A hitch, on a vehicle or on a trailer: the two are coupled when their triggers meet.</summary>
public sealed class Veltra_TrailerAttacher : Veltra_Component
{
    public BoxCollider? trigger;

    /// <summary>The trailer that it touched last, which may have refused; see <see cref="Veltra_CarController.ConnectedTrailer"/>.</summary>
    public Veltra_TrailerController? attachedTrailer;

    private Veltra_TrailerController? _trailer;

    /// <summary>The one that it is part of; none on a vehicle.</summary>
    public Veltra_TrailerController? Trailer => _trailer.Live ?? (_trailer = Node.GetInParents<Veltra_TrailerController>());

    protected override bool StandsAlone => true;

    protected override void TriggerEntered(Collider other)
    {
        if (other.Get<Veltra_TrailerAttacher>()?.Trailer is not { } trailer)
            return;
        // One trailer at a time: a second would hang on the same pin, and the first could never be let go.
        if (attachedTrailer.Live?.carController is { } towing && towing == CarController)
            return;
        attachedTrailer = trailer;
        if (CarController is { } vehicle)
            trailer.AttachTrailer(vehicle);
    }
}
