namespace Quarnby;

// Order and number of the rows, the block around them, and the explanation of one.
public sealed partial class ActiveBuffsHudUI
{
    private const float StartSize = 0.92f,
        ShortestFade = 0.05f,
        ChevronSeconds = 0.2f,
        InfoFadeSeconds = 0.15f;

    private Tween? _blockFade;
    private double _infoHideAt;
    private string? _infoShownForId;
    private bool _blockShown;

    private void CheckOrder()
    {
        _resortCheckAt = Time.RealNow + 1;
        ComputeSortKeys();
        for (var i = 1; i < _active.Count; i++)
            if (IsBefore(_active[i], _active[i - 1]))
                _layoutDirty = true;
    }

    private void ApplyLayout()
    {
        _layoutDirty = false;
        if (!IsBlockMode)
            return;
        if (sortByRemaining && _active.Count > 1)
            Sort();
        var rows = _active.Count;
        if (maxVisibleRows >= 1 && maxVisibleRows < rows)
            rows = moreRoot.Live is null ? maxVisibleRows : Math.Max(1, maxVisibleRows - 1);
        for (var i = 0; i < _active.Count; i++)
        {
            var row = _active[i].Icon.Node;
            if (row.SiblingIndex != i)
                row.SiblingIndex = i;
            row.IsActive = i < rows;
        }
        ShowHidden(_active.Count - rows);
        if (_active.Count > 0 && _active.Count != _shownCount)
        {
            _shownCount = _active.Count;
            countText.Live?.Text = Plain(_shownCount);
        }
        SetBlockShown(_active.Count > 0);
    }

    private void ShowHidden(int hidden)
    {
        moreRoot.Live?.IsActive = hidden >= 1 && !_collapsed;
        if (hidden <= 0 || hidden == _shownHidden)
            return;
        _shownHidden = hidden;
        moreText.Live?.Text = Loc.GetOr("buffs_block_more_fmt", "Ещё +{0}", hidden);
    }

    private void ComputeSortKeys()
    {
        foreach (var entry in _active)
            entry.SortKey = entry.Remaining is { } remaining
                ? (int)Math.Clamp(MathF.Ceiling(remaining()), 0, int.MaxValue / 2)
                : int.MaxValue;
    }

    /// <summary>What ends first stands first. By insertion, for the list is short and nearly in order.</summary>
    private void Sort()
    {
        ComputeSortKeys();
        for (var i = 1; i < _active.Count; i++)
        {
            var entry = _active[i];
            var place = i;
            for (; place > 0 && IsBefore(entry, _active[place - 1]); place--)
                _active[place] = _active[place - 1];
            _active[place] = entry;
        }
    }

    private static bool IsBefore(BuffEntry a, BuffEntry b) => a.SortKey != b.SortKey ? a.SortKey < b.SortKey : a.Order < b.Order;

    private void SetBlockShown(bool shown)
    {
        if (shown == _blockShown || blockRoot.Live is not { } root)
            return;
        _blockShown = shown;
        var seconds = MathF.Max(ShortestFade, blockFadeDuration);
        if (!shown)
        {
            CloseInfo();
            if (blockCanvasGroup.Live is { } fading && root.IsActiveInTree)
                _blockFade = fading.FadeTo(0, seconds).Then(FinishHiding);
            else
                SwitchBlockOff(root);
            return;
        }
        var wasAway = !root.IsActive;
        root.IsActive = true;
        _blockFade = blockCanvasGroup.Live?.FadeTo(1, seconds, from: wasAway ? 0 : null);
        if (wasAway)
            blockAnimTarget.Live?.ScaleTo(1, seconds + 0.1f, from: StartSize).With(Ease.OutBack);
    }

    /// <summary>Also when the fade was cut short because the HUD went away.</summary>
    private void FinishHiding()
    {
        if (!_blockShown && blockRoot.Live is { IsActive: true } root && _blockFade is not { IsDone: false })
            SwitchBlockOff(root);
    }

    private void SwitchBlockOff(Node root)
    {
        root.IsActive = false;
        blockCanvasGroup.Live?.Alpha = 1;
        blockAnimTarget.Live?.Scale = Vector2.One;
    }

    private void ShowCollapsed(bool atOnce)
    {
        rowsRoot.Live?.IsActive = !_collapsed;
        if (_collapsed)
        {
            moreRoot.Live?.IsActive = false;
            CloseInfo();
        }
        if (chevron.Live is not { } arrow)
            return;
        var angle = _collapsed ? 0 : 180;
        if (atOnce || !arrow.Node.IsActiveInTree)
            arrow.Angle = angle;
        else
            arrow.TurnTo(angle, ChevronSeconds).With(Ease.OutQuad);
    }

    private void ToggleInfo(BuffHudIconUI row)
    {
        if (Find(row.BuffId) is not { } entry || infoRoot.Live is not { } info)
            return;
        if (info.IsActive && _infoShownForId == entry.Id)
        {
            CloseInfo();
            return;
        }
        FillInfo(entry);
        _infoShownForId = entry.Id;
        _infoHideAt = Time.RealNow + infoAutoHideSeconds;
        info.IsActive = true;
        if (IsBlockMode && infoFollowsRow)
            MoveBeside(info.Rect, row.Node.Rect);
        infoCanvasGroup.Live?.FadeTo(1, InfoFadeSeconds, from: 0);
    }

    public void CloseInfo()
    {
        _infoShownForId = null;
        infoRoot.Live?.IsActive = false;
    }

    private void FillInfo(BuffEntry entry)
    {
        infoTitleText.Live?.Text = entry.Title;
        infoDescText.Live?.Text = entry.Description;
    }

    private static void MoveBeside(Rectangle info, Rectangle row)
    {
        if (info.Parent is not { } around)
            return;
        var up = row.ToOther(around, row.LocalArea.Centre).Y - info.ToOther(around, info.LocalArea.Centre).Y;
        info.Position += new Vector2(0, up);
    }
}
