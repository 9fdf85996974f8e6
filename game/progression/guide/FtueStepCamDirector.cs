namespace Quarnby;

[Pending]
public sealed class FtueStepCamDirector : Manager<FtueStepCamDirector>
{
    public void Activate(string camId, bool cutInstant) { }

    public void ReturnToDefault(bool cutInstant) { }
}
