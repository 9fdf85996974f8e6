namespace Quarnby;

/// <summary>Gives several rows their first keys back.</summary>
public sealed class Veltra_UI_RebindInputReset : Component
{
    public Veltra_UI_RebindInput[] rebindInputs = [];

    public void OnClick()
    {
        foreach (var row in rebindInputs)
            row.ResetToDefault();
    }
}
