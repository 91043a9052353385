using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Location.Payloads;

/// <summary>The icon over somebody who has something to say.</summary>
public enum ActorEmoticon
{
    None,
    Talk,
    QuestNew,
    QuestFinished,
    AfraidOf,
    Angry,
    Normal,
    Sad,
}

public enum DialogTextAlignment
{
    Left,
    Center,
    Right,
}

public enum PortraitAlignment
{
    Left,
    Right,
}

/// <summary>What an actor says while it is in a state.</summary>
public sealed class ActorStatePayload
{
    public bool CinematicStrips { get; set; }
    public bool FocusBackOnPlayer { get; set; }
    public List<ActorStateSpeech> ActorStateSpeeches { get; set; } = [];
    public int EmoticonRaw { get; set; }
    public LocationDecorationActionPosition? BubbleTarget { get; set; }
    public ActorEmoticon Emoticon => (ActorEmoticon)EmoticonRaw;
}

public sealed class ActorStateSpeech
{
    /// <summary>0 is the older form, in which nobody turns.</summary>
    public int Version { get; set; }
    public int TextAlignmentRaw { get; set; }
    public int PortraitAlignmentRaw { get; set; }
    public int FocusSpeedRaw { get; set; } = (int)CameraFocusSpeedTypeEnum.NORMAL;
    public float FocusTime { get; set; }
    public bool IsFocusTime { get; set; }
    public int NpcId { get; set; }
    public string? LocaId { get; set; }

    /// <summary>The text itself, where no key is given.</summary>
    public string? ManualInput { get; set; }
    public LocationDecorationActionPosition? Focus { get; set; }
    public LocationDecorationActionPosition? LookAt { get; set; }
    public string? CustomEmotionLocaId { get; set; }

    public DialogTextAlignment TextAlignment => (DialogTextAlignment)TextAlignmentRaw;
    public PortraitAlignment PortraitAlignment => (PortraitAlignment)PortraitAlignmentRaw;
    public CameraFocusSpeedTypeEnum FocusSpeed => (CameraFocusSpeedTypeEnum)FocusSpeedRaw;
}

public static class DialogTextAlignmentExtensions
{
    /// <summary>The number by which texts know left, middle and right, each in the middle of their height.</summary>
    public static int ToTextAlignment(this DialogTextAlignment textAlignment) =>
        textAlignment switch
        {
            DialogTextAlignment.Left => 513,
            DialogTextAlignment.Center => 514,
            DialogTextAlignment.Right => 516,
            _ => throw new ArgumentOutOfRangeException(nameof(textAlignment)),
        };
}
