namespace Quarnby;

/// <summary>Names the refinery's record in the save.</summary>
public sealed class RefineryIdentity : Component
{
    public const string Main = "refinery_main";

    public string refineryId = Main;

    public string RefineryId => refineryId;

    public void SetRefineryId(string newId) => refineryId = newId;
}
