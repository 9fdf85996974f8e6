/*
 * Builds a ship at its berth as a chain of nodes under the site: the berth, the ship's root in it
 * and the hold in the root. AddTo copies the points and the sailing time of the planned route into
 * a PortShip on the berth, then calls Dress only where graphics can draw. Dress makes hull, foam
 * and lines through Part and hands them to ShipLook.
 */
namespace Quarnby.Content;

/// <summary>Puts a ship on its route of the plan. It has no collider: nothing that sails can push a truck.</summary>
internal static class Ships
{
    private const float SwingDistance = 170;

    public static PortShip AddTo(Node site, string routeId, Model model, string name)
    {
        // Single throws unless exactly one route has this id, so a wrong id stops here, before any
        // node is made.
        var route = WorldMap.Plan.Ships.Single(route => route.Id == routeId);
        var berth = new Node("Berth", site);
        berth.SetPlace(route.Berth.Position, route.Berth.Rotation);
        var root = new Node("Ship", berth);
        var hold = new Node("Hold", root) { LocalPosition = new(0, ShipHull.Deck + 0.4f, 1) };
        var ship = berth.Add<PortShip>(ship =>
        {
            (ship.shipRoot, ship.berthPoint, ship.holdPoint) = (root, berth, hold);
            // The points hang under the berth and not under the ship's root, so moving the root
            // does not carry the path along.
            ship.seaPath = [.. route.SeaPath.Select(point => new Node("SeaPoint", berth) { Position = point })];
            (ship.sailSeconds, ship.swingDistance, ship.departTurnSeconds) = (route.SailSeconds, SwingDistance, 0);
        });
        if (GraphicsSettings.CanDraw)
            Dress(ship, model, name);
        return ship;
    }

    private static void Dress(PortShip ship, Model model, string name)
    {
        var hull = Part(ship.Model, model, castsShadow: true);
        // One sign for each side: -1 gives x = -5.42 and a turn of -79, 1 gives 5.42 and 79.
        foreach (var side in (float[])[-1, 1])
            new Sign(name, new(side * 5.42f, 6, 25), 4.6f, 1.3f) { Turn = side * 79, IsLiteral = true }.PutOn(hull);
        var smoke = new Node("Smoke", hull) { LocalPosition = ShipModels.FunnelTop }.Add<ParticleEmitter>(static smoke =>
        {
            (smoke.Life, smoke.Most, smoke.Color) = (2.2f, 40, new(0.55f, 0.55f, 0.55f, 0.4f));
            (smoke.Size, smoke.Growth, smoke.Width) = (1.8f, 3, 0.5f);
            (smoke.Speed, smoke.Drift, smoke.IsMisty) = (3, 1.5f, true);
        });
        ship.Model.Add<ShipLook>(look =>
        {
            (look.ship, look.hull, look.smoke) = (ship, hull, smoke);
            (look.foam, look.lines) = (Part(ship.Model, ShipModels.Foam), Part(ship.Model, ShipModels.MooringLines));
        });
    }

    private static Node Part(Node parent, Model model, bool castsShadow = false)
    {
        var part = new Node(model.Name, parent) { Layer = Layers.Named("Buildings") };
        part.Add<ModelRenderer>(r => (r.Model, r.CastsShadow) = (model, castsShadow));
        return part;
    }
}
