namespace Quarnby;

/// <summary>A mission as the catalog defines it.</summary>
public sealed class MissionData
{
    public string missionId = "";

    /// <summary>A key, like <see cref="objectiveText"/> and <see cref="unlockConditionText"/>.</summary>
    public string title = "";
    public string description = "";

    /// <summary>The name of its icon on the HUD.</summary>
    public string icon = "";

    /// <summary>Its picture in the journal, drawn when it is first asked for.</summary>
    public Func<Sprite?>? preview;

    /// <summary>Done once. Any other begins anew each day.</summary>
    public bool isStoryMission = true;
    public int sortOrder;
    public MissionGroup group;
    public MissionCategory category;

    /// <summary>It counts and pays like any other, but can't be tracked.</summary>
    public bool isPassive;
    public MissionObjectiveType objectiveType;
    public int targetAmount = 1;
    public string objectiveText = "";

    /// <summary>They lead to the objective, but aren't asked for.</summary>
    public MissionStep?[] steps = [];
    public BuildingType filterBuildingType;
    public StaffType filterStaffType;
    public ResourceType filterResourceType;
    public bool useResourceFilter;
    public string filterUnlockId = "";

    /// <summary>None: any will do.</summary>
    public Predicate<VehicleData>? filterVehicle;

    /// <summary>Not evaluated: all story missions count at once.</summary>
    public MissionData[] prerequisites = [];
    public string unlockConditionText = "";
    public MissionReward? reward = new();

    /// <summary>For daily missions only.</summary>
    public int requiredPlayerLevel = 1;
}
