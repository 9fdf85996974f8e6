namespace Quarnby;

/// <summary>The journal's tab for a story mission.</summary>
public enum MissionGroup
{
    None = 0,
    Main = 1,
    Hub = 2,
    Missions = 3,
    Craft = 4,
}
