// The air behind everything: one sheet that only fills what nothing else has covered.
#vertex
out float high;
void vertex() { high = position.y*.5 + .5; gl_Position = vec4(position.xy, .99999, 1.); }

#fragment
uniform sampler2D _GFXB_RampTexture;
in float high;
void fragment() { pixel = vec4(texture(_GFXB_RampTexture, vec2(.5, pow(high, _GFXAB_MaskPush.x)*.9375 + .03125)).rgb, 1.); }
