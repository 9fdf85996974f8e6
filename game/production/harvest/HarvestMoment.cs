namespace Quarnby;

/// <summary>What has just happened to a tree or rock.</summary>
public enum HarvestMoment
{
    Begun,
    Hit,
    Completed,
    Regrown,
}
