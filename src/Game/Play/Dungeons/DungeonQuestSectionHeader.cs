using Vantorial.Engine;

namespace QV;

/// <summary>Marks the part of a dungeon's template that stays above the missions.</summary>
public sealed class DungeonQuestSectionHeader : Component;
