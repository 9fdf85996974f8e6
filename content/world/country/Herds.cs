namespace Quarnby.Content;

/// <summary>Herds stand in the land as still copies of one model. Near the camera, each gives way to an animal that moves.</summary>
internal sealed class Herds : Component
{
    private const float SecondsBetweenLooks = 0.5f,
        Near = 45,
        Far = 55;

    private readonly List<Animal> _animals = [];
    private List<PropGroup> _copies = [];
    private double _nextLook;

    private sealed class Animal(Prop prop, Spot spot, Color? paint)
    {
        public readonly Prop Prop = prop;
        public readonly Spot Spot = spot;
        public readonly Color? Paint = paint;
        public Node? Moving;
    }

    protected override void Frame()
    {
        if (Time.Now < _nextLook || Camera.Main?.Node.Position is not { } eye)
            return;
        _nextLook = Time.Now + SecondsBetweenLooks;
        foreach (var animal in _animals)
        {
            var distance = Vector3.Distance(animal.Spot.Position, eye);
            if (animal.Moving is null && distance < Near)
                animal.Moving = animal.Prop.Beast!.Show(Node, animal.Spot, animal.Paint);
            else if (animal.Moving is { } moving && distance > Far)
            {
                moving.Destroy();
                animal.Moving = null;
            }
            else
                continue;
            foreach (var group in _copies)
                group.SetShown(animal.Prop, animal.Spot.Position, animal.Moving is null);
        }
    }

    public void Put(Prop prop, List<(Spot Spot, Color? Paint)> places) =>
        _animals.AddRange(places.Select(place => new Animal(prop, place.Spot, place.Paint)));

    public void ShowBy(List<PropGroup> copies) => _copies = copies;
}
