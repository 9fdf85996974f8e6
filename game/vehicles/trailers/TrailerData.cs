using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>One trailer model of the catalog.</summary>
public sealed class TrailerData
{
    public string trailerId = "trailer_plane";

    /// <summary>Shown as <see cref="LocalizedName"/>.</summary>
    public string trailerName = "Платформа";

    /// <summary>The key of a text.</summary>
    public string description = "trailer_plane_desc";
    public int cargoSlots = 24;
    public HitchClass hitchClass;
    public int price = 350000;
    public bool isAvailable = true;

    [JsonIgnore]
    public Node? trailerPrefab;

    [JsonIgnore]
    public Func<Sprite?>? drawPicture;

    /// <summary>Drawn when it is first asked for.</summary>
    [JsonIgnore]
    public Sprite? icon => drawPicture?.Invoke();

    public string LocalizedName => Loc.GetOr($"{trailerId}_name", trailerName);
    public string FormattedPrice => Dollars.Of(price);
}
