namespace Quarnby.Content;

/// <summary>Puts the camera before the vehicle that it is to look at, whichever spot that stands on, and between its posts.</summary>
public sealed class FacesNewVehicle : Component
{
    private static readonly Vector3 Place = new(1.7f, 2.5f, 11);

    private Node? _faced;

    protected override void Frame()
    {
        var vehicle = Get<VirtualCamera>()!.LookAt.Live;
        if (vehicle == _faced)
            return;
        _faced = vehicle;
        if (vehicle is not null)
            Node.Position = vehicle.ToWorld(Place);
    }
}
