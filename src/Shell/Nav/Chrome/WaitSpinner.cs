using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The game's wait spinner. Callers request it and release the request when they are done. It appears after the delay
/// of the oldest request and disappears with the last one, so that short waits don't make it flash.
/// </summary>
public sealed class WaitSpinner : Component, IUpdate
{
    public const float kServerRequestDelay = 2, kScreenTransitionDelay = 2, kInlineAssetLoadDelay = 0.5f;

    private const float ScrimAlphaDefault = 0.5f, SpinnerAlphaDefault = 1, FadeSeconds = 0.4f;

    /// <summary>Degrees per second.</summary>
    private const float TurnSpeed = 220;

    /// <summary>The minimum seconds between two changes of the text.</summary>
    private const double TextSwitchSeconds = 4;

    private readonly List<Request> _activeRequests = [];
    private double _lastTextUpdateTime;
    private bool _fadeIn;
    private float _scrimAlpha = ScrimAlphaDefault, _spinnerAlpha = SpinnerAlphaDefault;

    /// <summary>The fade-in progress, from 0 to 1.</summary>
    private float _presence;
    private Routine? _fade;

    [Set] public required Image ScrimImage { get; init; }
    [Set] public required Image SpinnerImage { get; init; }

    /// <summary>The group that contains everything visible.</summary>
    [Set] public required SceneObject ContentContainer { get; init; }

    [Set] public required Group Content { get; init; }
    [Set] public required Label InfoText { get; init; }

    public bool IsSpinning { get; private set; }
    public bool IsFading => _fade is { Ended: false };

    private double Now => World.Clock.RealTime;

    /// <summary>A pending request for the spinner.</summary>
    public sealed class Request(float delay, double timeCreated, string? text)
    {
        public string? Text { get; } = text;

        internal bool HasElapsedDelay(double now) => delay <= now - timeCreated;
    }

    /// <param name="scrimAlphaOverride">Stays in effect until the spinner is hidden.</param>
    public Request RequestSpinner(float afterDelay, string? text, float scrimAlphaOverride, float spinnerAlphaOverride = SpinnerAlphaDefault)
    {
        (_scrimAlpha, _spinnerAlpha) = (scrimAlphaOverride, spinnerAlphaOverride);
        return RequestSpinner(afterDelay, text);
    }

    public Request RequestSpinner(float afterDelay, string? text)
    {
        var request = new Request(afterDelay, Now, text);
        _activeRequests.Add(request);
        return request;
    }

    /// <summary>Releasing a request twice is safe.</summary>
    public void FinishRequest(Request? request)
    {
        if (request is not null && _activeRequests.Remove(request) && _activeRequests.Count == 0) StopSpinning();
    }

    public void ClearAll()
    {
        _activeRequests.Clear();
        World.Log.Info("WaitSpinner StopSpinning");
        StopSpinning();
    }

    public void Update()
    {
        if (IsSpinning) SpinnerImage.Transform.Turn -= TurnSpeed * World.Clock.UnscaledDelta;
        if (_activeRequests.Count == 0) return;
        // The newest request whose delay has passed sets the text. Requests without a text, such as those of the transport, don't hide it.
        var due = _activeRequests.FindLast(request => request.HasElapsedDelay(Now) && !string.IsNullOrEmpty(request.Text))
            ?? _activeRequests.FindLast(request => request.HasElapsedDelay(Now));
        if (due is null) return;
        if (IsSpinning) UpdateInfoText(due.Text);
        else StartSpinning(due.Text);
    }

    public void StartSpinning(string? displayText)
    {
        ContentContainer.Active = true;
        if (!IsSpinning)
        {
            IsSpinning = true;
            if (!_fadeIn) StartFade(fadeIn: true);
        }
        _lastTextUpdateTime = double.NegativeInfinity;
        UpdateInfoText(displayText);
    }

    public void StopSpinning()
    {
        if (_fadeIn) StartFade(fadeIn: false);
    }

    public void UpdateInfoText(string? displayText)
    {
        if (InfoText.Text != "" && Now - _lastTextUpdateTime < TextSwitchSeconds) return;
        InfoText.Text = displayText ?? "";
        _lastTextUpdateTime = Now;
    }

    public void ClearInfoText()
    {
        _lastTextUpdateTime = double.NegativeInfinity;
        InfoText.Text = "";
    }

    /// <summary>Ends when the spinner is fully visible, or immediately if there are no requests.</summary>
    public IEnumerator WaitForSpinnerAppear()
    {
        if (_activeRequests.Count == 0) yield break;
        while (!IsSpinning || IsFading) yield return null;
    }

    /// <summary>A tap hides a spinner without requests.</summary>
    public void OnButtonPressed()
    {
        if (_activeRequests.Count == 0) StopSpinning();
    }

    protected override void OnCreated() => ContentContainer.Active = false;

    /// <summary>Reverses a running fade from its current state.</summary>
    private void StartFade(bool fadeIn)
    {
        _fadeIn = fadeIn;
        if (!IsFading) _fade = StartRoutine(Fade());
    }

    private IEnumerator Fade()
    {
        for (var last = Now; _presence != (_fadeIn ? 1 : 0); last = Now)
        {
            Show(_presence * _presence);
            yield return null;
            var step = (float)(Now - last) / FadeSeconds;
            _presence = Math.Clamp(_presence + (_fadeIn ? step : -step), 0, 1);
        }
        Show(_presence);
        if (_fadeIn) yield break;
        IsSpinning = ContentContainer.Active = false;
        (_scrimAlpha, _spinnerAlpha) = (ScrimAlphaDefault, SpinnerAlphaDefault);
    }

    private void Show(float part)
    {
        ScrimImage.Color = ScrimImage.Color.WithAlpha(part * _scrimAlpha);
        Content.Opacity = part * _spinnerAlpha;
    }
}
