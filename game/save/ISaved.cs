namespace Quarnby;

/// <summary>The owner of a record of the save document. Its line stands in SaveManager.Sections.cs.</summary>
public interface ISaved<TRecord>
{
    /// <summary>While it is false, a save keeps the document's record. Only for an owner that can come later than the load.</summary>
    bool IsLoaded => true;

    /// <summary>Only sets state: pays nothing, replays nothing, doesn't save. Time away is settled in the first frame.</summary>
    void LoadFromSave(TRecord record);

    TRecord GetSaveData();
}
