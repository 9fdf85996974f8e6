namespace Quarnby.Content;

/// <summary>The amber lamps on the roof of the city's lorry: they flash with its hazard lights.</summary>
internal sealed class Beacons : Veltra_Component
{
    private static readonly LampLight Amber = new()
    {
        Light = new(1, 0.55f, 0.1f),
        Radius = 6,
        Height = 2.7f,
    };

    public static Node AddTo(Node vehicle, Vector3 right)
    {
        var bar = new Node("Beacons", vehicle);
        bar.Add<Veltra_PoliceLights>(l => (l.redLights, l.blueLights) = ([Lamp(bar, right)], [Lamp(bar, right with { X = -right.X })]));
        bar.Add<Beacons>();
        return vehicle;
    }

    protected override void Frame() => Get<Veltra_PoliceLights>()?.SetSiren(CarController?.Lights is { indicatorsAll: true });

    private static LampSource Lamp(Node bar, Vector3 place)
    {
        var lamp = new Node("Beacon", bar) { LocalPosition = place };
        lamp.Add<LensFlare>(static f => (f.Intensity, f.Scale) = (1, 0.9f));
        lamp.Add<Veltra_FlareAdjuster>();
        return lamp.Add<LampSource>(static s => (s.Light, s.Strength) = (Amber, 0));
    }
}
