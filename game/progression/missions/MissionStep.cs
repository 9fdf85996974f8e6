namespace Quarnby;

/// <summary>Something to do on the way to a mission's objective. <see cref="MissionSteps"/> measures it.</summary>
public sealed class MissionStep
{
    public MissionStepCheck check = MissionStepCheck.Unlock;

    /// <summary>An unlock id, or the name of a building, a kind of staff or a resource.</summary>
    public string param = "";
    public int target = 1;

    /// <summary>Replaces the text that the check would have.</summary>
    public string textKey = "";

    private object? _enumCache;
    private string? _enumCacheSource;

    public bool TryGetEnumParam<T>(out T value)
        where T : struct, Enum
    {
        if (_enumCache is T known && _enumCacheSource == param)
        {
            value = known;
            return true;
        }
        if (!Enum.TryParse(param, ignoreCase: true, out value))
            return false;
        (_enumCache, _enumCacheSource) = (value, param);
        return true;
    }
}
