/*
 * Moves a gem's view through its falls, floats and swaps. Animate picks the step for the current
 * GemAnimation, and the steps themselves switch to the next state: FallOn leads to Bounce and then
 * None, FloatStart to Floating, SwapSecondary to SwapFinish and then None. AnimateSwapPrimary
 * stands apart, since it needs the touch position; it also writes the board's TouchProgress, from
 * which the neighbour's AnimateSwapSecondary gets its target. A local position of zero means that
 * the gem rests on its tile.
 */
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class GemRenderer
{
    /// <summary>Seconds for the start and the end of floating.</summary>
    private const float FloatTime = 0.3f;

    /// <summary>The time step in seconds for which swaps are tuned. They take the same time at other frame rates.</summary>
    private const float SwapStep = 1 / 60f;

    /// <summary>The squared distance below which a view jumps to its tile. <see cref="GemPicture"/> smooths the jump.</summary>
    private const float SnapDistance = 0.1f;

    /// <summary>
    /// Progress of floating, from 0 to 1. FloatEnd counts down from the value reached, so a start
    /// broken off at 0.5 takes 0.15 s to undo.
    /// </summary>
    private float _floatT;

    /// <summary>Moves the view by one frame, depending on its state.</summary>
    public void Animate()
    {
        switch (GemAnimation)
        {
            case GemAnimation.FallOn: FallOn(); break;
            case GemAnimation.Bounce: Bounce(); break;
            case GemAnimation.FallOff: FallOff(); break;
            case GemAnimation.FloatStart: FloatStart(); break;
            case GemAnimation.FloatEnd: FloatEnd(); break;
            case GemAnimation.SwapSecondary: AnimateSwapSecondary(); break;
            case GemAnimation.SwapFinish: AnimateSwapFinish(); break;
        }
    }

    /// <summary>Puts the held gem where the finger is, and lifts it towards the camera.</summary>
    /// <param name="sweepLift">The progress of the lift by a sweep, from 0 to 1.</param>
    public void AnimateSwapPrimary(Vector3 touch, ref float sweepLift, bool sweep)
    {
        if (BoardRenderer.Live() is not { } board || Object.Parent is not { } tile) return;
        // Only the movement since the touch began counts, so a gem that is grabbed off its centre
        // doesn't jump to the finger.
        var delta = tile.Transform.ToLocal(touch) - tile.Transform.ToLocal(board.TouchBegin);
        var distance = Math.Clamp(delta.Length(), 0, 1);
        if (sweep && GemAnimation != GemAnimation.SweepPrimary)
        {
            GemAnimation = GemAnimation.SweepPrimary;
            // Takes over the lift that a drag of this length has, instead of starting from 0. At
            // half a tile, this is already 1.
            sweepLift = MathF.Sin(distance * MathF.PI);
        }

        var lift = 0f;
        if (GemAnimation == GemAnimation.SweepPrimary)
        {
            if (sweepLift < 1) sweepLift = Math.Clamp(sweepLift + Clock.Delta / board.SweepLiftTime, 0, 1);
            lift = Ease.BackOut.At(sweepLift) * ZFactor + ZFudge;
        }
        else if (GemAnimation == GemAnimation.SwapPrimary)
        {
            board.TouchProgress = distance;
            // Scales the offset to its eased length, then blends it with the real one. At 0.25
            // tiles the eased length is 0.067, so a ZAcceleration of 0.5 gives 0.158. The check
            // avoids a division by zero.
            if (distance > 0) delta = Vector3.Lerp(delta * (CircEaseInOut(distance) / distance), delta, ZAcceleration);
            lift = MathF.Sin(distance * MathF.PI) * ZFactor + ZFudge;
        }
        Transform.LocalPosition = delta;
        if (lift > 0 && RenderCamera.Live() is { } camera)
        {
            var position = Transform.Position;
            // Moving along the line to the camera enlarges the gem but keeps its place on the
            // screen.
            Transform.Position = position + Vector3.Normalize(camera.Transform.Position - position) * lift;
        }
    }

    /// <summary>Moves slightly towards the tile of the held gem.</summary>
    public void AnimateSwapSecondary()
    {
        if (BoardRenderer.Live() is not { PickedGem: { } picked } board || board.GetTile(picked.Coord) is not { } other || Object.Parent is not { } tile)
        {
            // Without a held gem there is no target. The view returns at once, and
            // AnimateSwapFinish then ends the state.
            Transform.LocalPosition = Velocity = Vector3.Zero;
            GemAnimation = GemAnimation.SwapFinish;
            return;
        }
        var target = Vector3.Lerp(tile.Transform.Position, other.Transform.Position, board.TouchProgress * board.GemSwapFactor);
        var rest = target - Transform.Position;
        Velocity = rest * (1 - board.GemSnapFactor);
        if (Velocity.LengthSquared() < SnapDistance * board.GemSnapFactor * board.GemSnapFactor)
        {
            Transform.Position = target;
            Velocity = Vector3.Zero;
        }
        else Transform.Position += rest * StepShare(board);
    }

    /// <summary>
    /// Needs a BoardRenderer, as do the falls and the bounce.
    /// </summary>
    public void AnimateSwapFinish()
    {
        var board = BoardRenderer!;
        Velocity = -Transform.LocalPosition * (1 - board.GemSnapFactor);
        // Leaves the same share of the offset after the same time at any frame rate. With a
        // GemSnapFactor of 0.8, one frame of 1/30 s covers 0.36, as do two of 1/60 s.
        Transform.LocalPosition *= 1 - StepShare(board);
        if (Transform.LocalPosition.LengthSquared() >= SnapDistance) return;
        Transform.LocalPosition = Velocity = Vector3.Zero;
        GemAnimation = GemAnimation.None;
    }

    /// <summary>Returns the fraction of its distance that a swapping gem moves in this frame.</summary>
    private float StepShare(GemBoardRenderer board) => 1 - MathF.Pow(board.GemSnapFactor, Clock.Delta / SwapStep);

    private void FallOn()
    {
        Fall();
        if (Transform.LocalPosition.Y >= 0) return;
        Transform.LocalPosition = Vector3.Zero;
        // Turns the fall into a smaller upward speed if the factor is below 1: at 0.3, -10 becomes
        // 3.
        Velocity *= -BoardRenderer!.GemBounceFactor;
        GemAnimation = GemAnimation.Bounce;
        BattleAudio.Play(BoardSoundEffects.DropTile);
    }

    private void Bounce()
    {
        Velocity -= new Vector3(0, BoardRenderer!.GemAcceleration * Clock.Delta, 0);
        Transform.LocalPosition += Velocity * Clock.Delta;
        // Back at the tile, the gem stops for good, so there is only one bounce.
        if (Transform.LocalPosition.Y >= 0) return;
        Transform.LocalPosition = Velocity = Vector3.Zero;
        GemAnimation = GemAnimation.None;
    }

    private void FallOff()
    {
        DropWait -= Clock.Delta;
        if (DropWait > 0) return;
        Fall();
        // The floor is compared in world space, since local positions start from a different
        // height in each row.
        if (Transform.Position.Y >= BoardRenderer!.GemFloor.Y) return;
        (Velocity, DropWait) = (Vector3.Zero, 0);
        GemAnimation = GemAnimation.None;
    }

    private void Fall()
    {
        var (terminal, board) = (BoardRenderer!.GemTerminalSpeed, BoardRenderer!);
        // The clamp stops the speed at the terminal one and removes any upward part. With a limit
        // of 20, -18 minus a gain of 3 gives -20, not -21.
        if (Velocity.LengthSquared() < terminal * terminal)
            Velocity = new(0, Math.Clamp(Velocity.Y - board.GemAcceleration * Clock.Delta, -terminal, 0), 0);
        Transform.LocalPosition += Velocity * Clock.Delta;
    }

    private void FloatStart()
    {
        // The last step may pass 1; the next frame sets exactly 1 and changes the state.
        if (_floatT < 1) _floatT += Clock.Delta / FloatTime;
        else (_floatT, GemAnimation) = (1, GemAnimation.Floating);
    }

    private void FloatEnd()
    {
        if (_floatT > 0) _floatT -= Clock.Delta / FloatTime;
        else (_floatT, GemAnimation) = (0, GemAnimation.None);
    }

    /// <summary>
    /// Two quarter circles that meet at 0.5. Expects 0 to 1, which the caller's clamp ensures; 0.75
    /// gives 0.933.
    /// </summary>
    private static float CircEaseInOut(float part) => part < 0.5f
        ? (1 - MathF.Sqrt(1 - 4 * part * part)) / 2
        : (MathF.Sqrt(1 - 4 * (1 - part) * (1 - part)) + 1) / 2;
}
