// The air behind everything: one sheet that only fills what nothing else has covered. Its colour is looked up where its strips meet: it
// fills half the window, and looking it up for each pixel takes time.
#vertex
uniform sampler2D _GFXB_RampTexture;
out vec3 air;
void vertex() {
  air = textureLod(_GFXB_RampTexture, vec2(.5, pow(position.y*.5 + .5, _GFXAB_MaskPush.x)*.9375 + .03125), 0.).rgb;
  gl_Position = vec4(position.xy, .99999, 1.);
}

#fragment
in vec3 air;
void fragment() { pixel = vec4(air, 1.); }
