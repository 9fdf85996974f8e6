/*
 * Loading ignores the record it gets, and saving answers a newly constructed one.
 */
namespace Quarnby;

[Pending]
public sealed class RecipeBookManager : Manager<RecipeBookManager>, ISaved<RecipeBookSaveData>
{
    public void LoadFromSave(RecipeBookSaveData? record) { }

    public RecipeBookSaveData GetSaveData() => new();
}
