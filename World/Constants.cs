/*
 * Holds fixed names, paths, ids, timings and colours, with no state that changes while the program
 * runs. Many of the timings are taken over from ActionTimes, so those must be changed there and
 * not here. What can be a compile-time constant is one, and is copied into the code that uses it;
 * an assembly that refers to it must be built again after a change. The rest are readonly fields,
 * set once when the class is first needed.
 */
using System.Numerics;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World;

/// <summary>Values that many places share. Times are seconds, speeds cells a second where nothing else is said.</summary>
public static class Constants
{
    /// <summary>
    /// The two PATH_ values end in a slash, so a name can be put straight behind them.
    /// </summary>
    public const string LOCATION_ENDPOINT_URL = "location",
        LOCATION_URL_DEFINITION_ID_REPLACE = ":location_definition_id",
        GAME_SCENE = "GameScene",
        UI_SCENE = "UIScene",
        TUTORIAL_SCENE = "TutorialScene",
        SELECTOR_SCENE = "GameOrEditorSelectorScene",
        PATH_SPRITE_SPIRIT_BOX = "Sprites/SpiritsBox/",
        PATH_ASSET_PET = "Assets/Pets/",
        SHADER_ACTIVE_STATE_ID = "_ActiveState",
        CATALOG_PLACEHOLDER = "CatalogPlaceHolder",
        MATERIAL_SHOP_SPRITE_PLACEHOLDER_ID = "placeholder_material_shop",
        UI_BADGE_MOST_POPULAR = "most_popular",
        UI_BADGE_BEST_VALUE = "best_value",
        UI_BADGE_DISCOUNT = "discount";

    /// <summary>
    /// Joined at compile time: with "quest" it becomes "Sprites/Placeholders/placeholder_quest". A
    /// change here moves all the paths built from it below, so the sprites must move too.
    /// </summary>
    private const string Placeholder = "Sprites/Placeholders/placeholder_";
    public const string QUEST_TYPE_OBJECTIVE_SPRITE_PLACEHOLDER = Placeholder + "quest_type_objective",
        SPIRIT_SPRITE_PLACEHOLDER = Placeholder + "spirit",
        PET_SKIN_SPRITE_PLACEHOLDER = Placeholder + "pet_skin",
        FLAG_SPRITE_PLACEHOLDER = Placeholder + "flag",
        ARTIFACT_SPRITE_PLACEHOLDER = Placeholder + "artifact",
        QUEST_SPRITE_PLACEHOLDER = Placeholder + "quest",
        MESSAGE_SPRITE_PLACEHOLDER = Placeholder + "message",
        ACTOR_SPRITE_PLACEHOLDER = Placeholder + "actor",
        ACHIEVEMENT_SPRITE_PLACEHOLDER = Placeholder + "achievement",
        MATERIAL_SPRITE_PLACEHOLDER = Placeholder + "material";

    /// <summary>
    /// Equal numbers here are not tied to each other: changing COMMON_THEME_ID leaves
    /// ASSET_ID_PLAYER as it is.
    /// </summary>
    public const int LOCATION_DOWNLOAD_MAX_RETRY_COUNT = 3,
        ASSET_ID_PLAYER = 1,
        COMMON_THEME_ID = 1,
        DEFAULT_DRAGGABLE_DEFINITION_INTERACTION_PRICE = 58,
        DEFAULT_LEVER_BUTTON_DEFINITION_INTERACTION_PRICE = 59;

    /// <summary>
    /// The smooth turns of actor, camera and drag start share ActionTimes.SmoothRotate, so a change
    /// there alters all three. These are const, so whatever they take from ActionTimes must be
    /// const as well.
    /// </summary>
    public const float ACTOR_CLIMB_SPEED = ActionTimes.CellsClimbed,
        ACTOR_ROTATE_SPEED_DEGREES = ActionTimes.DegreesTurned,
        ACTOR_SMOOTH_ROTATE_TIME = ActionTimes.SmoothRotate,
        TILE_DRAG_SPEED = ActionTimes.CellsDragged,
        TILE_SMOOTH_ROTATE_TIME = ActionTimes.TileSmoothRotate,
        DIG_SMOOTH_ROTATE_TIME = ActionTimes.DigSmoothRotate,
        DIG_TIME = ActionTimes.Dig,
        OPEN_CLOSE_DOOR_TIME = ActionTimes.OpenCloseDoor,
        OPEN_CHEST_DELAY = ActionTimes.OpenChestDelay,
        OPEN_SMOOTH_ROTATE_TIME = ActionTimes.OpenSmoothRotate,
        PICKUP_SMOOTH_ROTATE_TIME = ActionTimes.PickUpSmoothRotate,
        CAMERA_SMOOTH_ROTATE_TIME = ActionTimes.SmoothRotate,
        DRAG_START_SMOOTH_ROTATE_TIME = ActionTimes.SmoothRotate,
        INTERACTION_COOLDOWN = ActionTimes.InteractionCooldown,
        INTERACTION_TRIGGER_DELAY = .5f,
        LADDER_POSITION_OFFSET = ActionTimes.LadderPositionOffset,
        CLICK_THRESHOLD = 20, // pixels between press and release that still make a tap
        COMBINATION_LOCKUP_SHAKE_TIME = .3f,
        COMBINATION_LOCKUP_SHAKE_STRENGTH = 10,
        COMBINATION_LOCKUP_SUCCESS_CLOSE_DELAY_SEC = 1;

    /// <summary>
    /// Built with new, which a const does not allow, hence a readonly field; the enum value below
    /// it can be const.
    /// </summary>
    public static readonly AssetDefIdVO DEFAULT_PICKUP_PARTICLE = new(1, 272);
    public const EaseTypeEnum COMBINATION_LOCKUP_SHAKE_EASE = EaseTypeEnum.Linear;
    public static readonly Vector4 COMBINATION_LOCKUP_RED_LIGHT = Tint.Of(0xDF3A00),
        COMBINATION_LOCKUP_GREN_LIGHT = Tint.Of(0x8DC63F);

    /// <summary>Builds of developers set it.</summary>
    public const bool DEVELOPER_MODE = false;
    /// <summary>
    /// As a const it is settled at compile time, so a branch that depends on it alone cannot be
    /// switched while the program runs.
    /// </summary>
    public const bool IS_GAME_EDITOR = false;
}
