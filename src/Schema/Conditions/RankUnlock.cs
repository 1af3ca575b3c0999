namespace QV;

/// <summary>Whether a rank makes content available, only shows it as locked, or hides it.</summary>
public enum RankUnlock { Available, Hidden, Locked }
