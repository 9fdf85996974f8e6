namespace Quarnby;

/// <summary>A casino as it stands in the world: its name, its hall, and where one comes out again.</summary>
public sealed class CasinoZone : Component
{
    private const string DefaultId = "c1";

    private static readonly List<CasinoZone> Zones = new(1);

    public string casinoId = DefaultId;
    public string nameKey = "casino_name";
    public string interiorScene = "CasinoInterior";
    public Label? signText;
    public Node? exitSpawn;

    public static CasinoZone? Instance => Zones.FirstOrDefault();

    public string CasinoId => string.IsNullOrEmpty(casinoId) ? DefaultId : casinoId;
    public string InteriorScene => interiorScene;
    public string DisplayName => Loc.GetOr(nameKey, "Казино");
    public Node ExitSpawn => exitSpawn.Live ?? Node;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Zones.Clear();

    protected override void Activated()
    {
        Zones.Add(this);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, WriteSign);
        WriteSign();
    }

    protected override void Deactivated() => Zones.Remove(this);

    public static CasinoZone? FindById(string id) => Zones.Find(zone => zone.CasinoId == id);

    public bool Enter()
    {
        if (CasinoManager.Instance is { } casino)
            return casino.Enter(this);
        Log.Warning("[CasinoZone] В сцене нет CasinoManager.", this);
        return false;
    }

    private void WriteSign() => signText?.Text = DisplayName;
}
