namespace Quarnby.Content;

/// <summary>A building that gains a part with each level.</summary>
public sealed class LevelledBuilding : Component
{
    /// <summary>None: the house.</summary>
    public BuildingType Type;

    /// <summary>Each stands from its level on; the last belongs to the highest.</summary>
    public List<Node> Parts = [];

    internal static Node Make(string name, BuildingType type, Prop[] parts, Vector3 aside)
    {
        var building = new Node(name).Add<LevelledBuilding>(look => look.Type = type);
        foreach (var prop in parts)
        {
            var part = prop.PutOn(building.Node).Clearing(aside);
            part.IsActive = false;
            building.Parts.Add(part);
        }
        return building.Node;
    }

    protected override void Created() => Show();

    protected override void Started()
    {
        // A load tells only of the house, for all.
        Listen(BuildingLevelManager.Instance?.OnHouseLevelChanged, HouseChanged);
        Listen(BuildingLevelManager.Instance?.OnBuildingLevelChanged, Grew);
        Show();
    }

    private void HouseChanged(int level) => Show();

    private void Grew(BuildingType type, int level) => Show();

    private void Show()
    {
        if (BuildingLevelManager.Instance is not { } levels)
            return;
        var missing = levels.MaxLevel - (Type == BuildingType.None ? levels.HouseLevel : levels.GetLevel(Type));
        for (var i = 0; i < Parts.Count; i++)
            Parts[i].IsActive = i < Parts.Count - missing;
    }
}
