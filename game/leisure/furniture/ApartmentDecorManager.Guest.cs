/*
 * Loads the furniture that the owner has published and sets it up for his guest. ApplyPublished
 * handles arrival: it waits for the answer up to guestReadTimeout, then applies it or hands the
 * unfinished read to ApplyWhenRead. RefreshFromCloud uses ApplyWhenRead as well when the owner
 * changes something later. Both coroutines carry the number of the visit they began in and stop
 * once _visitId differs, so a late answer cannot furnish the next flat.
 */
namespace Quarnby;

// What a guest sees. One read is under way at a time, and the next begins only when its layout stands.
public sealed partial class ApartmentDecorManager
{
    /// <summary>
    /// Changes that arrive during a read only set _readsAgain, so three of them lead to one further
    /// read, not three.
    /// </summary>
    private bool _isReading,
        _readsAgain;

    public int GuestDecorVersion { get; private set; }

    /// <summary>The owner has changed something.</summary>
    public void RefreshFromCloud()
    {
        if (!ApartmentSession.IsGuest || !IsApplied || _root is null)
            return;
        if (_isReading)
            _readsAgain = true;
        else
            Run(ApplyWhenRead(Read(ApartmentSession.OwnerUid), _visitId));
    }

    private IEnumerator<Wait> ApplyPublished(string ownerUid, int visit)
    {
        Inventory.Clear();
        GuestDecorVersion = 0;
        // Without the service or an owner, the read counts as answered from the start: the wait is
        // skipped and an empty layout is applied.
        var read = ApartmentService.IsAvailable && ownerUid.Length > 0 ? Read(ownerUid) : new() { IsAnswered = true };
        for (var waited = 0f; !read.IsAnswered && waited < guestReadTimeout; waited += Time.RealDelta)
            yield return Wait.Frame;
        if (visit != _visitId)
            yield break;
        if (!read.IsAnswered)
        {
            Toast(Loc.GetOr("apt_furn_guest_late", "Мебель хозяина ещё грузится…"));
            Run(ApplyWhenRead(read, visit));
            yield break;
        }
        if (ApartmentService.IsAvailable && !read.IsOk)
            Toast(Loc.GetOr("apt_furn_guest_failed", "Не удалось загрузить мебель хозяина"));
        GuestDecorVersion = read.Version;
        yield return Wait.For(ApplyItems(read.Items, visit, ownerFixups: false));
    }

    private IEnumerator<Wait> ApplyWhenRead(PublishedLayout read, int visit)
    {
        _isReading = true;
        yield return Wait.Until(() => read.IsAnswered || visit != _visitId);
        // A layout equal to the one already applied is not built again, and the player is not
        // moved for it.
        var isNew = visit == _visitId && read.IsOk && read.Items != _appliedItems;
        if (isNew)
        {
            GuestDecorVersion = read.Version;
            yield return Wait.For(ApplyItems(read.Items, visit, ownerFixups: false));
        }
        if (visit != _visitId)
            yield break;
        // Copied before both flags are cleared. _isReading must be false by the time
        // RefreshFromCloud is called below, or that call would only set _readsAgain and start
        // nothing.
        var again = _readsAgain;
        _isReading = _readsAgain = false;
        if (isNew)
        {
            FreePlayer();
            OnDecorApplied.Raise();
        }
        if (again)
            RefreshFromCloud();
    }

    /// <summary>
    /// Returns at once with an object that the callback fills in later; callers watch IsAnswered.
    /// If the owner has published nothing, the read is still Ok, with empty Items and version 0,
    /// which gives a bare flat.
    /// </summary>
    private static PublishedLayout Read(string ownerUid)
    {
        var read = new PublishedLayout();
        ApartmentService.ReadDecor(
            ownerUid,
            (isOk, exists, info) =>
            {
                (read.IsAnswered, read.IsOk) = (true, isOk);
                if (isOk && exists)
                    (read.Items, read.Version) = (info.items, info.decorVersion);
            }
        );
        return read;
    }

    private sealed class PublishedLayout
    {
        public bool IsAnswered;
        public bool IsOk;
        public string Items = "";
        public int Version;
    }
}
