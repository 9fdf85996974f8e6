namespace Quarnby.Content;

/// <summary>On what stands in for a part of the HUD that is hidden indoors.</summary>
internal sealed class ShownIndoors : Component
{
    protected override void Started()
    {
        Listen(ApartmentHudMode.OnChanged, Follow);
        Follow();
    }

    private void Follow() => Node.IsActive = ApartmentHudMode.IsApplied;
}
