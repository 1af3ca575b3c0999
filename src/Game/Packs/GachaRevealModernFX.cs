using Vantorial.Engine;

namespace QV;

/// <summary>
/// Also tells the group of the loot box in the variable "lootBoxGroup" (empty for other packs), and the player's taps in
/// "fastIntro" and "skipPressed". A machine that sets "showing" can refuse taps for the seconds in "blockSkipTime".
/// </summary>
public sealed class GachaRevealModernFX : GachaRevealFX
{
    private MachineVariable<bool> _showing = new("showing"), _skipPressed = new("skipPressed"), _fastIntro = new("fastIntro");
    private MachineVariable<float> _showStartTime = new("showStartTime"), _blockSkipTime = new("blockSkipTime");
    private bool _isFast, _isSkipped;

    /// <summary>Whether the introduction is over.</summary>
    public bool Showing => _showing.Value;

    /// <summary>Whether a tap may end the effect now.</summary>
    public bool CanSkip => !Showing || Clock.Time > _showStartTime.Value + _blockSkipTime.Value;

    /// <summary>Asks for a short introduction.</summary>
    public void Hurry() => _fastIntro.Value = _isFast = true;

    /// <summary>Tells the machine about a tap, also by the event "skip_pressed".</summary>
    public void Skip()
    {
        if (!Showing) Hurry();
        _skipPressed.Value = _isSkipped = true;
        if (Object.TryGet<Machine>(out var machine)) machine.Send("skip_pressed");
    }

    public override void Update()
    {
        base.Update();
        if (!Showing) _showStartTime.Value = 0;
        else if (_showStartTime.Value == 0) _showStartTime.Value = (float)Clock.Time;
    }

    protected override void OnCreated()
    {
        if (!Object.TryGet<Machine>(out var machine)) return;
        (_showing, _skipPressed, _fastIntro) = (machine.Get<bool>("showing"), machine.Get<bool>("skipPressed"), machine.Get<bool>("fastIntro"));
        (_showStartTime, _blockSkipTime) = (machine.Get<float>("showStartTime"), machine.Get<float>("blockSkipTime"));
    }

    protected override void Describe(GachaPrize prize, Machine machine)
    {
        base.Describe(prize, machine);
        machine.Set("lootBoxGroup", prize.Group?.LootBoxGroupId ?? "");
        (_fastIntro.Value, _skipPressed.Value) = (_isFast, _isSkipped);
    }
}
