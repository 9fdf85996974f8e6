using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>A breed: what it costs, and how it follows. Metres and seconds.</summary>
public sealed class PetData
{
    public string petId = "dog"; // the key in the save and the ledger; without "|"
    public string nameLocKey = "pet_dog_name";
    public string descLocKey = "pet_dog_desc";
    public int softPrice; // 0: not sold for money
    public string iapProductId = "pet_dog";
    public string iapFallbackPriceString = "$2.99";

    public float stopDistance = 2;
    public float resumeDistance = 3.2f;
    public float walkSpeed = 2.2f;
    public float runSpeed = 6.5f;
    public float sprintSpeed = 8.5f;
    public float runRampStart = 4;
    public float runRampEnd = 10;
    public float turnDegPerSec = 720;
    public float teleportDistance = 45;
    public float stopDistanceJitter = 0.9f;
    public float reactionDelayMin = 0.12f;
    public float reactionDelayMax = 0.45f;
    public float followSideBiasDeg = 16;
    public float sideBiasRerollSeconds = 7;
    public float accelSharpness = 5;
    public float animWalkThreshold = 2.2f;
    public float animRunThreshold = 7;
    public float animatorPlaybackScale = 1;
    public bool showNameplate = true;
    public float nameplateHeight = 1.15f;
    public float vehicleLoseDistance = 30;
    public float vehicleStopWaitSeconds = 4;
    public float catchupDelaySeconds = 2;
    public float rushSpawnDistance = 16;
    public float sitDelaySeconds = 4;
    public float barkIntervalMin = 35;
    public float barkIntervalMax = 90;

    [JsonIgnore]
    public Func<Sprite>? drawPicture,
        drawPortrait;

    /// <summary>The whole dog; made when it is first asked for.</summary>
    public Sprite? icon => drawPicture?.Invoke();

    /// <summary>Its head, for where the whole dog would be too small.</summary>
    public Sprite? Portrait => drawPortrait?.Invoke();

    /// <summary>The template, with a <see cref="PetFollower"/> at its root.</summary>
    public Node? petPrefab => Resources.Load<Node>(PrefabName);

    public string PrefabName => "Pets/" + petId;
    public bool IsSoftCurrency => softPrice > 0;
    public bool IsForSale => IsSoftCurrency || iapProductId.Length > 0;
    public string LocalizedName => Loc.GetOr(nameLocKey, "Верный пёс");
    public string LocalizedDescription => Loc.GetOr(descLocKey, "Следует за вами повсюду, находит клады и встречает после поездок");
}
