/*
 * Makes the lot look like its state: a finished model, a construction model, or the empty lot,
 * with a progress bar during construction. UpdateVisuals is the entry and can be repeated, because
 * PlaceModel replaces the model only when another prefab is wanted.
 */
namespace Quarnby;

// What stands on the lot.
public sealed partial class BuildingSlot
{
    public Node? emptyVisual;

    /// <summary>The catalog's models are put below it.</summary>
    public Node? visualContainer;
    public bool spawnBuiltPrefab = true;

    /// <summary>Switched on while the slot is built: for what works, such as a machine.</summary>
    public Node? builtVisual;
    public ConstructionProgressUI? progressUI;

    private Node? _spawnedVisual,
        _spawnedPrefab;

    /// <summary>
    /// Null for an empty lot, for a built one with spawnBuiltPrefab off, and when the data names no
    /// prefab. PlaceModel then removes what stood there.
    /// </summary>
    private Node? WantedPrefab =>
        State switch
        {
            BuildingState.Built when spawnBuiltPrefab => BuildingData?.builtPrefab,
            BuildingState.InProgress => BuildingData?.constructionPrefab,
            _ => null,
        };

    private void UpdateVisuals()
    {
        builtVisual.Live?.IsActive = IsBuilt;
        PlaceModel();
        // Runs after PlaceModel, as it asks about the new model. During construction the empty lot
        // stays in view if no model can be seen, so the place doesn't look bare.
        emptyVisual.Live?.IsActive = IsEmpty || (IsBuilding && !IsModelVisible());
        if (progressUI.Live is not { } bar)
            return;
        bar.Node.IsActive = IsBuilding;
        if (!IsBuilding)
            return;
        bar.SetBuildingName(BuildingData is { } data ? Loc.Get(data.displayName) : "");
        bar.SetBuildingSlot(this);
        ShowProgress();
    }

    private void PlaceModel()
    {
        var wanted = WantedPrefab;
        // Repeated calls, such as on a change of language, keep the standing copy.
        if (_spawnedVisual.Live is not null && _spawnedPrefab == wanted)
            return;
        _spawnedVisual.Live?.Destroy();
        _spawnedPrefab = wanted;
        // Without a container nothing is copied, and the null left here makes the next call try
        // again.
        _spawnedVisual = visualContainer.Live is { } container ? wanted?.Copy(container, container.Position, container.Rotation) : null;
    }

    private bool IsModelVisible()
    {
        // An inactive parent hides the model as well, so each node from the model up to the slot,
        // but not the slot itself, must be active.
        for (var node = _spawnedVisual.Live; node is not null && node != Node; node = node.Parent)
            if (!node.IsActive)
                return false;
        return _spawnedVisual.Live is not null;
    }

    private void ShowProgress()
    {
        progressUI.Live?.SetProgress(ConstructionProgress);
        progressUI.Live?.UpdateSpeedUpCost(SpeedUpGemCost);
    }
}
