using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The effects on a matched gem: it glows while the match is locked, then grows and bursts. If the match creates a
/// better gem, the others move to that one instead.
/// </summary>
public sealed class MatchedGem : Component
{
    private const float LightTime = 0.08f, SwellTime = 0.08f, BurstTime = 0.18f, RunTime = 0.2f;

    private GemRenderer? _view;
    private GemPicture? _picture;
    private BoardGem? _gem;

    /// <summary>Whether the gem moves along its path, and ends at its last point.</summary>
    [Set] public bool Gathers { get; set; }

    [Set] public required MatchLane Lane { get; init; }
    [Set] public required GemRim Rim { get; init; }
    [Set] public required RawImage Burst { get; init; }
    [Set] public required ParticleSystem Shards { get; init; }

    /// <summary>Highlights the gem with that picture. Called again if the match was extended.</summary>
    public void Light(SceneObject picture)
    {
        _view = picture.GetAbove<GemRenderer>();
        _picture = picture.Get<GemPicture>();
        _gem = _view.Live()?.Gem;
        if (_picture.Live() is { } shown) shown.Lit = true;
        LayLane();
        Fade(Lane, 1, LightTime);
        Fade(Rim, 1, LightTime);
    }

    /// <summary>Ends when the gem has burst.</summary>
    public IEnumerator Release()
    {
        if (_picture.Live() is not { } picture || _gem is not { Matched: true } gem)
        {
            Fade(Lane, 0, LightTime);
            Fade(Rim, 0, LightTime);
            yield return Wait.Seconds(LightTime);
            yield break;
        }
        yield return this.Count(1, 1.2f, SwellTime, size => picture.Swell = size, Ease.Out);
        Fade(Lane, 0, BurstTime);
        Fade(Rim, 0, LightTime / 2);
        // The upgraded gem glows until the others have arrived.
        if (gem.WillUpgrade) yield break;
        if (_view.Live()?.Get<TravelPath>() is { Enabled: true } path && (Gathers || EarnsUpgrade(gem)))
        {
            this.Count(1.2f, 0.5f, RunTime, size => picture.Swell = size, Ease.In);
            yield return this.Count(0, 1, RunTime, path.SetProgress, Ease.In);
            picture.Swell = 0;
            yield break;
        }
        Shards.Play();
        Burst.Visible = true;
        Burst.Color = Color.White;
        this.Count(1.2f, 0, BurstTime / 3, size => picture.Swell = size, Ease.In);
        Burst.Transform.LocalScale = new(0.3f);
        Burst.Transform.ScaleTo(0.72f, BurstTime, Ease.Out);
        yield return Burst.FadeTo(0, BurstTime * 0.6f, delay: BurstTime * 0.4f);
        Burst.Visible = false;
    }

    protected override void OnEnabled()
    {
        Lane.Color = Rim.Color = Color.White.WithAlpha(0);
        Burst.Visible = false;
    }

    protected override void OnDisabled()
    {
        // A gem that stays on the board unchanged gets its normal look back.
        if (_gem is { Destroyed: false, WillUpgrade: false } && _picture.Live() is { } picture) (picture.Lit, picture.Swell) = (false, 1);
        (_view, _picture, _gem) = (null, null, null);
    }

    private bool EarnsUpgrade(BoardGem gem) =>
        gem.Route is [.., var end] && _view.Live()?.BoardRenderer.Live()?.Board?.GetBoardGem(end) is { WillUpgrade: true };

    private void LayLane()
    {
        if (_gem is not { } gem || _view.Live()?.BoardRenderer.Live()?.Board is not { } board) return;
        var (left, right) = (Count(-1, 0), Count(1, 0));
        var (down, up) = (Count(0, -1), Count(0, 1));
        var least = board.BoardConfig.MinMatchLen;
        if (left + right + 1 < least) left = right = 0;
        if (down + up + 1 < least) down = up = 0;
        Lane.Lay(left, right, down, up);

        int Count(int x, int y)
        {
            var count = 0;
            for (var at = new BoardCoord(gem.Coord.X + x, gem.Coord.Y + y);
                 board.GetBoardGem(at) is { Matched: true } next && next.Affinity == gem.Affinity;
                 at = new(at.X + x, at.Y + y)) count++;
            return count;
        }
    }

    private static void Fade(Drawable drawable, float to, float seconds)
    {
        drawable.CancelTweens();
        drawable.FadeTo(to, seconds);
    }
}
