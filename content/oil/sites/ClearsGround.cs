namespace Quarnby.Content;

/// <summary>When solid things appear here, the player, vehicles and goods that stand in their place are put aside, so that nothing is buried.</summary>
public sealed class ClearsGround : Component
{
    private const float Gap = 7,
        Lift = 0.4f,
        PlayerRadius = 0.2f;

    /// <summary>Where the first one goes; the others follow behind it.</summary>
    public Node? Aside;

    protected override void Activated()
    {
        var (found, behind) = (new List<Collider>(), 0f);
        foreach (var solid in Node.GetAllInChildren<BoxCollider>().Where(static box => !box.IsTrigger))
        {
            Physics.OverlapBox(solid.Node.ToWorld(solid.Centre), solid.Size, solid.Node.Rotation, found);
            PutPlayerAside(solid);
            foreach (var body in found.Select(static c => c.Body).OfType<Body>().Distinct())
            {
                PutAside(body, behind);
                behind += Gap;
            }
        }
    }

    private void PutPlayerAside(BoxCollider solid)
    {
        if (
            PlayerInteraction.Local is { IsSearchActive: true, Node: var player }
            && solid.LocalBounds.Grown(PlayerRadius).Contains(solid.Node.ToLocal(player.Position))
        )
            player.Position = Aside!.ToWorld(new(0, Lift, Gap / 2));
    }

    private void PutAside(Body body, float behind)
    {
        var place = Aside!.ToWorld(new(0, Lift, -behind));
        if ((body.Get<Veltra_CarController>() ?? body.Get<Veltra_TrailerController>()?.carController) is { } vehicle)
            Veltra.Transport(vehicle, place, Aside.Rotation);
        else
            body.Teleport(place, Aside.Rotation);
    }
}
