namespace Quarnby;

[Pending]
public sealed class Veltra_TrailerAttacher : Veltra_Component
{
    public Veltra_TrailerController? attachedTrailer => null;

    protected override bool StandsAlone => true;
}
