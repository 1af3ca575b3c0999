namespace QV;

/// <summary>Switches for what is drawn above the game, and for the developers' buttons in battles.</summary>
public sealed class DebugHudCategory : DebugCategory
{
    public const string DUMP_BOARD_KEY = "DUMP+BATTLE+BOARD", DEBUG_HUD_KEY = "DEBUG+HUD", BATTLE_DAMAGE_KEY = "BATTLE+DAMAGE";

    public override DebugCategoryOrder Order => DebugCategoryOrder.Hud;

    protected override void SetupLayout()
    {
        AddCategoryButton("HUD 🎨");
        AddIntegerPreferenceToggleButton("Battle FPS", FramerateCounter.Setting);
        AddIntegerPreferenceToggleButton("Dump Battle Board State", DUMP_BOARD_KEY, defaultValue: 1);
        AddIntegerPreferenceToggleButton("Debug HUD", DEBUG_HUD_KEY, defaultValue: 1);
        AddIntegerPreferenceToggleButton("Battle Damage", BATTLE_DAMAGE_KEY, defaultValue: 1);
        AddIntegerPreferenceToggleButton("Memory HUD", MemoryLogger.Setting);
    }
}
