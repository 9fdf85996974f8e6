namespace Quarnby;

[Pending]
public sealed class PlayerLevelSystem : Manager<PlayerLevelSystem>
{
    /// <summary>The new level.</summary>
    public event Action<int>? OnLevelUp { add { } remove { } }

    public int Level => int.MaxValue;

    /// <summary>General experience.</summary>
    public void AddExp(int amount) { }
    public void AddExp(int amount, ProfessionType profession) { }
    /// <summary>For the profession that works with the resource.</summary>
    public void AddExp(int amount, ResourceType resource) { }
}
